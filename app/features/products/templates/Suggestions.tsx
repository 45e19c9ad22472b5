/*
 * Offers ready-made templates as buttons that show the name and the values. Choosing one saves
 * nothing yet: the draft goes to `onChoose`, and VariationsPage opens it in the sheet, where the
 * user can still change it. Names serve as React keys and must be unique. The heading is shown for
 * an empty list too, so the page leaves the whole section out in that case.
 */
import { SectionTitle } from '@torvi/ui';
import Plus from '~icons/ph/plus-bold';
import type { TemplateDraft } from './templateSuggestions.ts';

interface SuggestionsProps {
  suggestions: readonly TemplateDraft[];
  onChoose: (suggestion: TemplateDraft) => void;
}

export function Suggestions({ suggestions, onChoose }: SuggestionsProps) {
  return (
    <section className="mt-4 grid gap-3">
      <SectionTitle>Sugestões</SectionTitle>
      <div className="grid gap-3 sm:grid-cols-2">
        {suggestions.map((suggestion) => (
          <button
            key={suggestion.name}
            type="button"
            onClick={() => onChoose(suggestion)}
            className="flex items-center gap-3 rounded-2xl border border-dashed border-control px-4 py-3 text-left transition-colors duration-fast hover:bg-surface-2"
          >
            <span className="min-w-0 grow">
              <span className="block font-medium">{suggestion.name}</span>
              <span className="cut block text-caption text-ink-3">
                {suggestion.values.join(', ')}
              </span>
            </span>
            <Plus aria-hidden="true" className="size-4 shrink-0 text-primary-strong" />
          </button>
        ))}
      </div>
    </section>
  );
}

/*
 * Shows a category name suggested by the AI, with buttons to accept or dismiss it. It keeps no
 * state: both buttons report to the parent, which does the work and removes the notice by no
 * longer rendering it.
 */
import { Button } from '@torvi/ui';
import Sparkle from '~icons/ph/sparkle-fill';

interface CategorySuggestionProps {
  name: string;
  /**
   * Affects only the accepting button. Dismissing stays possible during the request.
   */
  isCreating: boolean;
  onCreate: () => void;
  onDismiss: (() => void) | undefined;
}

export function CategorySuggestion({
  name,
  isCreating,
  onCreate,
  onDismiss,
}: CategorySuggestionProps) {
  return (
    <div className="flex animate-appear flex-wrap items-center gap-x-3 gap-y-2 rounded-lg bg-surface-2 px-3 py-2.5 text-label">
      <p className="flex grow gap-2">
        <Sparkle aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-primary-strong" />
        <span className="min-w-0">
          A IA sugeriu a categoria <strong className="font-semibold">{name}</strong>.
        </span>
      </p>
      <div className="flex gap-1">
        <Button variant="soft" size="sm" loading={isCreating} onClick={onCreate}>
          Criar e usar
        </Button>
        <Button variant="ghost" size="sm" onClick={onDismiss}>
          Dispensar
        </Button>
      </div>
    </div>
  );
}

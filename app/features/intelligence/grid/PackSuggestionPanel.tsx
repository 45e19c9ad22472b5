import { percentText, type SizeGridSuggestion, withNonBreakingSpaces } from '@torvi/contracts';
import { InsightCard, SegmentedControl } from '@torvi/ui';
import { gridPackSizes } from './gridScope.ts';
import { packBasisText, packText } from './packTexts.ts';

interface PackSuggestionPanelProps {
  suggestion: SizeGridSuggestion;
  packSize: number;
  onPackSize: (size: number) => void;
}

/** Suggests how many pieces of each size to buy in a pack, based on past sales. */
export function PackSuggestionPanel({
  suggestion,
  packSize,
  onPackSize,
}: PackSuggestionPanelProps) {
  const lines = suggestion.lines.filter(({ qty }) => qty > 0);
  return (
    <InsightCard
      wide
      eyebrow="Compre nesta proporção"
      title={`Num pacote de ${suggestion.packSize} peças: ${withWholeSizes(packText(suggestion))}`}
      action={
        <div className="grid gap-1.5">
          <p className="text-caption text-ink-2">Peças por pacote</p>
          <SegmentedControl
            aria-label="Peças por pacote"
            size="sm"
            options={gridPackSizes.map((size) => ({ value: String(size), label: String(size) }))}
            value={String(packSize)}
            onChange={(size) => onPackSize(Number(size))}
          />
        </div>
      }
    >
      <div
        role="img"
        aria-label={suggestion.text}
        className="mt-2 mb-4 flex flex-wrap gap-x-6 gap-y-4"
      >
        {lines.map(({ value, qty, percent }) => (
          <div key={value}>
            <div className="flex max-w-48 flex-wrap gap-1">
              {Array.from({ length: qty }, (_, piece) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: the pieces are all alike
                <span key={piece} className="h-6 w-4 rounded-[4px] bg-accent" />
              ))}
            </div>
            <p className="mt-1.5 text-caption">
              <b className="font-semibold text-ink">
                {value} {qty}
              </b>{' '}
              · {percentText(percent)}
            </p>
          </div>
        ))}
      </div>
      <p className="max-w-prose text-caption">{packBasisText(suggestion)}</p>
    </InsightCard>
  );
}

/** Keeps each number on the same line as its size. */
const withWholeSizes = (text: string) => text.replace(/\d /g, withNonBreakingSpaces);

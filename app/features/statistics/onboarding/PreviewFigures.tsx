/*
 * Lays out labelled amounts for the previews, stacked on narrow screens and in three columns on
 * wider ones.
 */
import { formatMoneyCompact } from '@torvi/contracts';

interface PreviewFiguresProps {
  /**
   * Labels serve as keys and must differ within one list. The text in rise follows an upward arrow
   * in the success color, so it suits increases only; without it, the amount stands alone.
   */
  figures: readonly { label: string; cents: number; rise?: string }[];
}

/** Shows example amounts. They stay visible while the shop's real amounts are hidden. */
export function PreviewFigures({ figures }: PreviewFiguresProps) {
  return (
    <dl className="grid grid-cols-1 divide-line rounded-lg bg-surface max-sm:divide-y sm:grid-cols-3 sm:divide-x">
      {figures.map(({ label, cents, rise }) => (
        <div
          key={label}
          className="flex flex-wrap items-baseline gap-x-2 px-3 py-2 max-sm:justify-between"
        >
          <dt className="text-caption text-ink-2 sm:w-full">{label}</dt>
          <dd className="flex items-baseline gap-2">
            <span className="font-figures text-figure-md font-semibold tabular-nums">
              {formatMoneyCompact(cents)}
            </span>
            {rise && <span className="text-caption font-medium text-success">▲ {rise}</span>}
          </dd>
        </div>
      ))}
    </dl>
  );
}

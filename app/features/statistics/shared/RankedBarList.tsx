/*
 * Renders a list in which each item has a label, a formatted value, a bar and a line of details.
 * Bar widths are relative to one common maximum, so they can be compared within the list. Items
 * appear in the order given and the numbers just count positions, so the caller has to sort them
 * before a ranking makes sense.
 */
import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { FactLine } from '#core/page/FactLine.tsx';
import { chartSeriesColors } from './chartColors.ts';

interface RankedBar {
  key: string;
  /** Icon or colour dot before the label. */
  mark?: ReactNode;
  label: string;
  /**
   * Sets just the bar's width; the text comes from `valueLabel`. Positive values get at least 3
   * pixels, so that tiny ones stay visible, while 0 and negative values get no bar.
   */
  value: number;
  valueLabel: string;
  details: readonly (string | false)[];
  /**
   * If set, the label is a link and `mark` isn't shown.
   */
  to?: string | undefined;
}

interface RankedBarListProps {
  items: readonly RankedBar[];
  /** Whether the items are numbered. */
  ranked?: boolean | undefined;
  /** Value of a bar with full width. Undefined: the largest value in the list. */
  scaleMax?: number | undefined;
  'aria-label': string;
}

export function RankedBarList({
  items,
  ranked,
  scaleMax,
  'aria-label': label,
}: RankedBarListProps) {
  // The 0 keeps the maximum finite for an empty list and stops it from being negative. Values of
  // 200 and 50 give widths of 100% and 25%; with a `scaleMax` of 400, they give 50% and 12.5%.
  const largest = scaleMax ?? Math.max(0, ...items.map(({ value }) => value));
  return (
    <ol aria-label={label} className="grid gap-4">
      {items.map(({ key, mark, label, value, valueLabel, details, to }, index) => (
        <li key={key} className={cx('grid gap-x-2', ranked && 'grid-cols-[1.25rem_minmax(0,1fr)]')}>
          {ranked && (
            <span className="self-center text-right text-caption text-ink-3 tabular-nums">
              {index + 1}
            </span>
          )}
          <div className="flex items-baseline justify-between gap-3">
            {to ? (
              <Link to={to} className="line-clamp-2 min-w-0 hover:underline">
                {label}
              </Link>
            ) : (
              <span className="flex min-w-0 items-baseline gap-2">
                {mark && <span className="flex self-center">{mark}</span>}
                <span className="line-clamp-2 min-w-0">{label}</span>
              </span>
            )}
            <b className="shrink-0 font-figures font-semibold text-figure-md tabular-nums">
              {valueLabel}
            </b>
          </div>
          <div className={cx('py-1', ranked && 'col-start-2')}>
            <div
              className="h-2 rounded-r-full"
              style={{
                width: largest > 0 ? `${(Math.max(0, value) / largest) * 100}%` : 0,
                minWidth: value > 0 ? 3 : 0,
                background: chartSeriesColors[0],
              }}
            />
          </div>
          <p className={cx('text-caption text-ink-3', ranked && 'col-start-2')}>
            <FactLine facts={details} />
          </p>
        </li>
      ))}
    </ol>
  );
}

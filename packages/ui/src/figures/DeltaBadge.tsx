import { percentText } from '@torvi/contracts';
import type { ReactNode } from 'react';
import ArrowDownRight from '~icons/ph/arrow-down-right-bold';
import ArrowUpRight from '~icons/ph/arrow-up-right-bold';
import { cx } from '../lib/cx.ts';

interface DeltaBadgeProps {
  /** Change in percent: 12.5 is a rise of 12.5 %. */
  value: number;
  /** Shows a rise as bad news, for figures such as expenses. */
  invert?: boolean | undefined;
  /** Period of comparison, such as "vs. ontem". */
  suffix?: ReactNode;
  className?: string | undefined;
}

/** Shows a change in percent with an arrow, green for good news and red for bad. */
export function DeltaBadge({ value, invert = false, suffix, className }: DeltaBadgeProps) {
  const isRising = value >= 0;
  const isGood = isRising !== invert;
  const Arrow = isRising ? ArrowUpRight : ArrowDownRight;
  return (
    <span
      className={cx(
        'k:inline-flex k:flex-wrap k:items-center k:gap-x-1.5 k:text-caption',
        className,
      )}
    >
      <span
        className={cx(
          'inline-flex items-center gap-0.75 font-semibold tabular-nums',
          isGood ? 'text-success' : 'text-danger',
        )}
      >
        <Arrow aria-hidden="true" className="size-3.25" />
        {formatDelta(value)}
      </span>
      {suffix && <span className="text-ink-3">{suffix}</span>}
    </span>
  );
}

/** Formats a change in percent with its sign. Changes below 10 % get one decimal: 12.5 → "+13%", −0.5 → "−0,5%". */
export function formatDelta(percent: number): string {
  const size = Math.abs(percent);
  return (percent < 0 ? '−' : '+') + percentText(size, size < 10 ? 1 : 0);
}

import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';

interface BreakdownRowProps {
  label: ReactNode;
  cents: number;
  /** Sign in front of the amount: whether it is added or subtracted. */
  sign?: '+' | '−' | undefined;
  /** Highlights the row as the total. */
  strong?: boolean | undefined;
  /** Greys out a row below the total that isn't part of the calculation. */
  muted?: boolean | undefined;
}

export function BreakdownRow({ label, cents, sign, strong, muted }: BreakdownRowProps) {
  const money = useMoney();
  return (
    <li
      className={cx(
        'flex items-baseline justify-between gap-3',
        strong && 'mt-1.5 border-t border-line-strong pt-2 text-body font-semibold',
        muted && 'py-0.75 text-caption text-ink-3',
        !strong && !muted && 'py-1.25 text-label text-ink-2',
      )}
    >
      <span className="min-w-0">{label}</span>
      <span
        className={cx(
          'whitespace-nowrap tabular-nums',
          muted
            ? 'text-ink-2'
            : `font-figures text-ink ${strong ? 'text-figure-md font-semibold' : 'text-body font-medium'}`,
        )}
      >
        {/* Negative amounts already have a minus sign. */}
        {sign && cents >= 0 && `${sign} `}
        {money(cents)}
      </span>
    </li>
  );
}

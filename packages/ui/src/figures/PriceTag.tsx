import { formatMoney } from '@torvi/contracts';
import { cx } from '../lib/cx.ts';
import { MASKED_MONEY } from './maskedMoney.ts';

// `sm` uses the normal font: the "R$" of the font for figures is smaller, and hard to read below 15 px.
const sizeClasses = {
  sm: 'k:text-label',
  md: 'k:font-figures k:text-figure-md',
  lg: 'k:font-figures k:text-figure-lg',
  xl: 'k:font-figures k:text-figure-xl',
};

interface PriceTagProps {
  cents: number;
  /** Previous price in cents, shown struck through if it is higher than the current one. */
  oldCents?: number | null | undefined;
  size?: keyof typeof sizeClasses | undefined;
  /** Hides the amount, for privacy mode. */
  hidden?: boolean | undefined;
  className?: string | undefined;
}

export function PriceTag({ cents, oldCents, size = 'md', hidden, className }: PriceTagProps) {
  const isReduced = !hidden && !!oldCents && oldCents > cents;
  return (
    <span
      className={cx(
        'k:font-semibold k:whitespace-nowrap k:tabular-nums',
        sizeClasses[size],
        className,
      )}
    >
      {isReduced && (
        <>
          <s className="font-sans text-[0.8em] font-normal text-ink-3">
            {formatMoney(oldCents)}
          </s>{' '}
        </>
      )}
      {hidden ? MASKED_MONEY : formatMoney(cents)}
    </span>
  );
}

/*
 * Formats the amount of a finance entry and colors it by type and status.
 */
import type { FinanceEntry } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';

interface EntryAmountProps {
  entry: Pick<FinanceEntry, 'type' | 'amountCents' | 'status'>;
  /**
   * Replaces the default text size instead of adding to it.
   */
  className?: string | undefined;
}

/** Shows an entry's amount with "+" or "−". Privacy mode hides the amount, but not the sign. */
export function EntryAmount({ entry, className }: EntryAmountProps) {
  const money = useMoney();
  const isIncome = entry.type === 'income';
  // Canceled comes first, so a canceled income is struck through and not green. A regular expense
  // gives `false`, which adds no class.
  const tone = entry.status === 'canceled' ? 'text-ink-3 line-through' : isIncome && 'text-success';
  return (
    <span
      className={cx(
        'font-figures font-semibold whitespace-nowrap tabular-nums',
        tone,
        className ?? 'text-figure-md',
      )}
    >
      {`${isIncome ? '+' : '−'} ${money(entry.amountCents)}`}
    </span>
  );
}

import type { FinanceEntry } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';

interface EntryAmountProps {
  entry: Pick<FinanceEntry, 'type' | 'amountCents' | 'status'>;
  className?: string | undefined;
}

/** Says which way the money goes, also while the amount itself is hidden. */
export function EntryAmount({ entry, className }: EntryAmountProps) {
  const money = useMoney();
  const isIncome = entry.type === 'income';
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

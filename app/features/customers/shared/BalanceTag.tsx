import { Badge, cx } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';

interface BalanceTagProps {
  /** Balance of the customer's account. Negative: the customer owes the store. */
  cents: number;
  /** Text for a balance of zero. Absent: nothing is shown then. */
  zeroLabel?: string | undefined;
  className?: string | undefined;
}

/** Shows a customer's debt in red or credit in green. */
export function BalanceTag({ cents, zeroLabel, className }: BalanceTagProps) {
  const money = useMoney();
  if (cents === 0) {
    return zeroLabel ? <span className={cx('text-ink-3', className)}>{zeroLabel}</span> : null;
  }
  return (
    <Badge tone={cents < 0 ? 'danger' : 'success'} className={className}>
      {cents < 0 ? 'Deve' : 'Crédito'} {money(Math.abs(cents))}
    </Badge>
  );
}

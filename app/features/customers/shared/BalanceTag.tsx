import { Badge, cx } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';

interface BalanceTagProps {
  /** Below zero the customer owes the shop. */
  cents: number;
  /** Shown for a settled account. */
  zeroLabel?: string | undefined;
  className?: string | undefined;
}

/** Who owes whom, and how much. */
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

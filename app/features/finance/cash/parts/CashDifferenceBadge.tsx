import { Badge } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import Check from '~icons/ph/check-bold';
import { differenceText } from './differenceText.ts';

interface CashDifferenceBadgeProps {
  /** Counted minus expected cash. Null: the cash wasn't counted. */
  cents: number | null;
  className?: string | undefined;
}

/** Shows whether the counted cash matched the expected amount or, if not, how much was missing or left over. */
export function CashDifferenceBadge({ cents, className }: CashDifferenceBadgeProps) {
  const money = useMoney();
  if (cents === null) return null;
  const tone = cents === 0 ? 'success' : cents > 0 ? 'warning' : 'danger';
  return (
    <Badge tone={tone} className={className}>
      {cents === 0 && <Check aria-hidden="true" />}
      {differenceText(cents, money)}
    </Badge>
  );
}

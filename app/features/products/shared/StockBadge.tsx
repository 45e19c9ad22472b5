import { type StockStatus, stockStatusLabels } from '@torvi/contracts';
import { Badge } from '@torvi/ui';

interface StockBadgeProps {
  status: StockStatus;
  className?: string | undefined;
}

/** Marks what needs attention; stock in good order goes without. */
export function StockBadge({ status, className }: StockBadgeProps) {
  if (status !== 'low' && status !== 'out') return null;
  return (
    <Badge size="sm" tone={status === 'low' ? 'warning' : 'danger'} className={className}>
      {stockStatusLabels[status]}
    </Badge>
  );
}

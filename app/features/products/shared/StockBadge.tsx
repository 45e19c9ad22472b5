import { type StockStatus, stockStatusLabels } from '@torvi/contracts';
import { Badge } from '@torvi/ui';

interface StockBadgeProps {
  status: StockStatus;
  className?: string | undefined;
}

/** Marks products with low stock or none. Shows nothing for the others. */
export function StockBadge({ status, className }: StockBadgeProps) {
  if (status !== 'low' && status !== 'out') return null;
  return (
    <Badge size="sm" tone={status === 'low' ? 'warning' : 'danger'} className={className}>
      {stockStatusLabels[status]}
    </Badge>
  );
}

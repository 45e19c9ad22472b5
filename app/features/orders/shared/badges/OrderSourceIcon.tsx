import { type OrderSource, orderSourceLabels } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { orderSourceIcons } from '#core/money/icons.ts';

interface OrderSourceIconProps {
  source: OrderSource;
  className?: string | undefined;
}

/**
 * Shows where an order came from. Catalogue orders are highlighted, since nobody in the store has dealt with them yet.
 */
export function OrderSourceIcon({ source, className }: OrderSourceIconProps) {
  const Icon = orderSourceIcons[source];
  return (
    <span
      role="img"
      aria-label={orderSourceLabels[source]}
      title={orderSourceLabels[source]}
      className={cx(
        'k:grid k:size-5 k:shrink-0 k:place-items-center k:rounded-md k:[&_svg]:size-3.5',
        source === 'catalog'
          ? 'k:bg-primary-soft k:text-primary-strong'
          : 'k:text-ink-2 k:inset-ring k:inset-ring-line-strong',
        className,
      )}
    >
      <Icon aria-hidden="true" />
    </span>
  );
}

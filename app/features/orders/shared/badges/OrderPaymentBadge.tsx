import { Badge, type BadgeProps } from '@torvi/ui';
import Lightning from '~icons/ph/lightning-fill';
import { type PaidOrder, paymentChipState } from '../paymentChip.ts';

interface OrderPaymentBadgeProps extends Pick<BadgeProps, 'size' | 'className'> {
  order: PaidOrder;
  now?: number | undefined;
}

/** How the payment of an order stands; nothing where there is none to speak of. */
export function OrderPaymentBadge({ order, now, className, ...look }: OrderPaymentBadgeProps) {
  const state = paymentChipState(order, now);
  if (!state) return null;
  return (
    <Badge tone={state.tone} className={`max-w-full ${className ?? ''}`} {...look}>
      {state.online && <Lightning aria-hidden="true" className="shrink-0" />}
      <span className="cut">{state.label}</span>
    </Badge>
  );
}

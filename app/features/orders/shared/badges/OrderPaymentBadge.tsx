import { Badge, type BadgeProps } from '@torvi/ui';
import Lightning from '~icons/ph/lightning-fill';
import { type PaidOrder, paymentChipState } from '../paymentChip.ts';

interface OrderPaymentBadgeProps extends Pick<BadgeProps, 'size' | 'className'> {
  order: PaidOrder;
  now?: number | undefined;
}

/** Shows the payment status of an order. Shows nothing if no payment is expected, as for open conditionals. */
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

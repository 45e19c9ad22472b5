import {
  awaitsFreight,
  isBrought,
  isLent,
  isReturnable,
  nextOrderStatus,
  type Order,
  type OrderStatus,
  remainingQty,
} from '@torvi/contracts';
import { amountDue, awaitsOnlinePayment } from '../shared/orderFacts.ts';

const activeStatuses: readonly OrderStatus[] = [
  'open',
  'confirmed',
  'in_progress',
  'ready',
  'shipped',
];

export interface UserOrderPermissions {
  managesOrders: boolean;
  sells: boolean;
  cancels: boolean;
  asksProviders: boolean;
}

export type OrderPermissions = ReturnType<typeof orderPermissions>;

/** Returns what the signed-in user can do with an order in its present status. */
export function orderPermissions(
  order: Order,
  { managesOrders, sells, cancels, asksProviders }: UserOrderPermissions,
) {
  const { status, isConditional, deliveryType } = order;
  const due = amountDue(order);
  const next = isConditional ? null : nextOrderStatus(status, deliveryType);
  const isActive = activeStatuses.includes(status) && !isConditional;
  const needsFreight = isActive && awaitsFreight(order);
  const isCanceled = status === 'canceled';
  const mayEnd = status === 'completed' ? cancels : managesOrders || cancels;
  const mayReturnFreight = status === 'completed' && cancels && order.deliveryFeeCents > 0;
  return {
    due,
    next,
    /** True: the order stays unconfirmed until the customer pays online. */
    awaitsOnline: awaitsOnlinePayment(order),
    mayPay: (sells || managesOrders) && !isCanceled && due > 0 && !isLent(order),
    mayAdvance: managesOrders && next !== null,
    mayFinishEarly: managesOrders && isActive && next !== 'completed' && !needsFreight,
    mayCancel: !isCanceled && mayEnd,
    mayReturn: isReturnable(order) && mayEnd && order.items.some((item) => remainingQty(item) > 0),
    mayClose: isLent(order) && sells,
    mayLink: !order.customerId && !isCanceled && (managesOrders || sells),
    needsFreight,
    /**
     * True: the user can set or correct the delivery fee. After a sale, this allows a refund of the fee if the customer
     * picks up the goods herself.
     */
    mayAgreeFreight:
      (sells || managesOrders) && isBrought(deliveryType) && (isActive || mayReturnFreight),
    mayAskProvider: asksProviders,
    mayDeliver: managesOrders,
  };
}

import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { visibleTo } from './orderList.ts';
import { orders } from './orders.ts';
import type { StoredOrder } from './StoredOrder.ts';

/**
 * Returns the order that the URL names, and refuses users who may not see it. The user who completed an order can
 * always open it, to hand out the receipt.
 */
export function requireOrderFromUrl(call: Call): StoredOrder {
  const order = call.named(orders, 'Pedido não encontrado.');
  const isVisible =
    order.completedById === call.member.userId ||
    orders.count(call.db, [{ id: order.id }, visibleTo(call)]) > 0;
  if (!isVisible) {
    // The user may have seen the order while it was in progress, so the message explains what has changed.
    const isOver = order.completedAt !== null;
    throw refuse.forbidden(
      isOver ? 'Este pedido já foi concluído, e você só vê as suas vendas.' : undefined,
    );
  }
  return order;
}

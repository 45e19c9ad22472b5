import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { visibleTo } from './orderList.ts';
import { orders } from './orders.ts';
import type { StoredOrder } from './StoredOrder.ts';

/** The order that the address names, for those who may see it. Whoever concluded it hands out its receipt. */
export function requireOrderFromUrl(call: Call): StoredOrder {
  const order = call.named(orders, 'Pedido não encontrado.');
  const isVisible =
    order.completedById === call.member.userId ||
    orders.count(call.db, [{ id: order.id }, visibleTo(call)]) > 0;
  if (!isVisible) {
    // It was everybody's work until a colleague ended it.
    const isOver = order.completedAt !== null;
    throw refuse.forbidden(
      isOver ? 'Este pedido já foi concluído, e você só vê as suas vendas.' : undefined,
    );
  }
  return order;
}

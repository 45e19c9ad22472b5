import type { Db } from '../database/database.ts';
import type { Call, Viewer } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { visibleTo } from './orderList.ts';
import { orders } from './orders.ts';
import type { StoredOrder } from './StoredOrder.ts';

/**
 * Tells whether a member may open an order. The member who completed an order can always open it, to hand out the
 * receipt.
 */
export const canOpenOrder = (db: Db, viewer: Viewer, order: StoredOrder): boolean =>
  order.completedById === viewer.member.userId ||
  orders.count(db, [{ id: order.id }, visibleTo(viewer)]) > 0;

/** Returns the order that the URL names, and refuses users who may not see it. */
export function requireOrderFromUrl(call: Call): StoredOrder {
  const order = call.named(orders, 'Pedido não encontrado.');
  if (!canOpenOrder(call.db, call, order)) {
    // The user may have seen the order while it was in progress, so the message explains what has changed.
    const isOver = order.completedAt !== null;
    throw refuse.forbidden(
      isOver ? 'Este pedido já foi concluído, e você só vê as suas vendas.' : undefined,
    );
  }
  return order;
}

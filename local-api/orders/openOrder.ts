import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { visibleTo } from './orderList.ts';
import { orders, type StoredOrder } from './orders.ts';

/** The order that the address names, for those who may see it. */
export function openOrder(call: Call): StoredOrder {
  const order = call.named(orders, 'Pedido não encontrado.');
  if (orders.count(call.db, [{ id: order.id }, visibleTo(call)]) === 0) throw refuse.forbidden();
  return order;
}

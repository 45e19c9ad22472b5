import { randomUUID } from 'node:crypto';
import {
  type OrderEvent,
  type OrderStatusInput,
  orderStatuses,
  readSettings,
} from '@torvi/contracts';
import { type ChangeOf, changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Outbox } from '../server/outbox.ts';
import { refuse } from '../server/refusal.ts';
import { stores } from '../stores/stores.ts';
import { keepOrder } from './keepOrder.ts';
import { isInProgress } from './orderFacts.ts';
import { atPresentCosts, takeFromStock } from './orderStock.ts';
import { orders } from './orders.ts';
import { anyPaymentReader } from './payments/owedOnAccount.ts';
import type { StoredOrder } from './StoredOrder.ts';
import { demandInStock } from './selling/demandSellable.ts';
import { tellOfOversold } from './tellOfOversold.ts';

type NewOrderEvent = Pick<OrderEvent, 'type'> &
  Partial<Pick<OrderEvent, 'toStatus' | 'message' | 'createdAt'>>;

/** User or automatic process that changes an order. An automatic process has a name, but no id. */
export interface OrderActor {
  db: Db;
  outbox: Outbox;
  user: { id?: string; name: string };
}

/**
 * Saves a change of an order and notifies open pages. `happening`: event for the order's history. Then confirms the
 * customer's open orders that are paid now: credit from a returned order, for example, may have paid them.
 */
export function changeOrder(
  hand: OrderActor,
  order: StoredOrder,
  change: ChangeOf<StoredOrder>,
  happening?: NewOrderEvent,
): StoredOrder {
  hand.outbox.publish(order.companyId, 'order.updated', {});
  const events = happening ? [...order.events, orderEvent(hand, happening)] : order.events;
  const { id, customerId } = keepOrder(hand.db, changed(order, { ...change, events }));
  confirmPaidOrders(hand, customerId ? { customerId } : { id });
  return orders.get(hand.db, id) ?? order;
}

/**
 * Confirms open orders that the customer has paid at least in part. This deducts their pieces from the stock, so that
 * they aren't sold to others.
 */
export function confirmPaidOrders(
  hand: OrderActor,
  waiting: { customerId: string } | { id: string },
) {
  const isPaid = anyPaymentReader(hand.db);
  const next = orders
    .find(hand.db, { ...waiting, status: 'open', isConditional: false })
    .find(isPaid);
  // Confirms only one order here, because `setStatus` calls this function again for the others.
  if (next) setStatus(hand, next, { status: 'confirmed' });
}

/** Moves an order to a later status. If its pieces are still in stock, deducts them. */
export function setStatus(
  hand: OrderActor,
  order: StoredOrder,
  { status, message = null }: OrderStatusInput,
): StoredOrder {
  if (!isInProgress(order))
    throw refuse.conflict('Este pedido já foi concluído ou cancelado. Atualize a tela.');
  if (order.isConditional)
    throw refuse.unprocessable('Para concluir, toque em “Fechar condicional”.');
  if (status === 'canceled') throw refuse.unprocessable('Use “Cancelar” para cancelar o pedido.');

  // The button was pressed twice, or another device has already set this status.
  if (status === order.status) return order;
  if (orderStatuses.indexOf(status) < orderStatuses.indexOf(order.status)) {
    throw refuse.conflict('Este pedido já avançou de etapa. Atualize a tela.');
  }

  const { db, user } = hand;
  const now = new Date().toISOString();
  const items = atPresentCosts(db, order);
  if (!order.hasTakenStock) {
    const taken = takeFromStock(hand, order, { userId: user.id ?? null, createdAt: now });
    const { sales } = readSettings(stores.get(db, order.companyId)?.settings ?? {});
    const isPaid = anyPaymentReader(db)(order);
    if (order.paidOnline || (isPaid && order.createdOffline)) tellOfOversold(hand, order, taken);
    // Paid orders are accepted without stock, since the store can still buy the missing pieces.
    else if (!sales.allowNegativeStock && !isPaid) demandInStock(db, taken);
  }
  const change = {
    status,
    items,
    hasTakenStock: true,
    ...(status === 'completed' && { completedAt: now, completedById: user.id }),
  };
  return changeOrder(hand, order, change, { type: 'status_changed', toStatus: status, message });
}

export function orderEvent(hand: Pick<OrderActor, 'user'>, happening: NewOrderEvent): OrderEvent {
  return {
    toStatus: null,
    message: null,
    createdAt: new Date().toISOString(),
    ...happening,
    id: randomUUID(),
    userName: hand.user.name,
  };
}

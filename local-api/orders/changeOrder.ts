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
import { paidReader } from './payments/owedOnAccount.ts';
import type { StoredOrder } from './StoredOrder.ts';
import { demandInStock } from './selling/demandSellable.ts';
import { tellOfOversold } from './tellOfOversold.ts';

type NewOrderEvent = Pick<OrderEvent, 'type'> &
  Partial<Pick<OrderEvent, 'toStatus' | 'message' | 'createdAt'>>;

/** Who changes an order: whoever calls, or a part of the house that acts by itself and has no id. */
export interface OrderActor {
  db: Db;
  outbox: Outbox;
  user: { id?: string; name: string };
}

/**
 * Writes a change and, where something happened, its entry in the history. Tells the open pages. It may have been the
 * money for which the order, or another one of the customer, has waited.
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

/** Confirms orders that customers have paid for, so that nobody else is sold their goods. */
export function confirmPaidOrders(
  hand: OrderActor,
  waiting: { customerId: string } | { id: string },
) {
  const isPaid = paidReader(hand.db);
  const next = orders
    .find(hand.db, { ...waiting, status: 'open', isConditional: false })
    .find(isPaid);
  // That is a change too, after which the others have their turn.
  if (next) setStatus(hand, next, { status: 'confirmed' });
}

/** Takes an order to another step. The first one takes its pieces from the shelf. */
export function setStatus(
  hand: OrderActor,
  order: StoredOrder,
  { status, from = order.status, message = null }: OrderStatusInput,
): StoredOrder {
  if (!isInProgress(order))
    throw refuse.conflict('Este pedido já foi concluído ou cancelado. Atualize a tela.');
  if (order.isConditional)
    throw refuse.unprocessable('Para concluir, toque em “Fechar condicional”.');
  if (status === 'canceled') throw refuse.unprocessable('Use “Cancelar” para cancelar o pedido.');

  // Pressed twice, or on a screen that shows an earlier step.
  if (status === order.status) return order;
  const isBack = orderStatuses.indexOf(status) < orderStatuses.indexOf(order.status);
  if (isBack || from !== order.status) {
    throw refuse.conflict('Este pedido já avançou de etapa. Atualize a tela.');
  }

  const { db, user } = hand;
  const now = new Date().toISOString();
  const items = atPresentCosts(db, order);
  if (!order.hasTakenStock) {
    const taken = takeFromStock(hand, order, { userId: user.id ?? null, createdAt: now });
    const { sales } = readSettings(stores.get(db, order.companyId)?.settings ?? {});
    const isPaid = paidReader(db)(order);
    if (order.paidOnline || (isPaid && order.createdOffline)) tellOfOversold(hand, order, taken);
    // What the customer has paid for is bought for her, if need be.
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

/** An entry for an order's history. */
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

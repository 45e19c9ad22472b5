import {
  type OrderCounts,
  type OrderStatus,
  type OrderSyncResult,
  orderCreateSchema,
  orderSyncSchema,
  searchQuerySchema,
} from '@torvi/contracts';
import type { Access, Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { paged, searchFor } from '../server/lists.ts';
import { Refusal } from '../server/refusal.ts';
import { openStore } from '../stores/endpoints.ts';
import { openOrder } from './openOrder.ts';
import { isInProgress, orderListItem, visibleOrders } from './orderList.ts';
import { orderRecord } from './orderRecord.ts';
import { receiptOf } from './receipt.ts';
import { bookOrder } from './selling/bookOrder.ts';
import type { SentOrder } from './selling/draft.ts';

const access: Access = { anyOf: ['orders.manage', 'sales.create', 'sales.view_all'] };
const mayCreate: Access = 'sales.create';

export const orderEndpoints = [
  endpoint('GET /orders', { access, query: searchQuerySchema }, (call) => {
    const { q = '' } = call.query;
    const isNamed = searchFor(q);
    const number = Number(q.replace(/^#/, ''));
    const found = visibleOrders(call)
      .filter((order) => order.number === number || isNamed(order.customerName))
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
    const store = openStore(call);
    return paged(found, call.query, (order) => orderListItem(order, store));
  }),

  endpoint('GET /orders/counts', { access }, (call): OrderCounts => {
    const current = visibleOrders(call).filter(isInProgress);
    const active = current.filter(({ isConditional }) => !isConditional);
    const countOf = (status: OrderStatus) => active.filter((each) => each.status === status).length;
    return {
      active: active.length,
      conditional: current.length - active.length,
      open: countOf('open'),
      confirmed: countOf('confirmed'),
      in_progress: countOf('in_progress'),
      ready: countOf('ready'),
      shipped: countOf('shipped'),
    };
  }),

  endpoint('POST /orders', { access: mayCreate, body: orderCreateSchema }, (call) =>
    orderRecord(call.db, bookOrder(call, call.body)),
  ),

  endpoint('POST /orders/sync', { access: mayCreate, body: orderSyncSchema }, (call) => ({
    results: call.body.orders.map((sent) => syncResult(call, sent)),
  })),

  endpoint('GET /orders/:id', { access }, (call) => orderRecord(call.db, openOrder(call))),
  endpoint('GET /orders/:id/receipt', { access }, receiptOf),
];

/** One sale that cannot be booked keeps none of the others on the device. */
function syncResult(call: Call, sent: SentOrder & { clientRequestId: string }): OrderSyncResult {
  const { clientRequestId, createdOfflineAt = new Date().toISOString() } = sent;
  try {
    call.attempt(() => bookOrder(call, { ...sent, createdOfflineAt }));
    return { clientRequestId, ok: true };
  } catch (failure) {
    if (failure instanceof Refusal) {
      return { clientRequestId, ok: false, error: failure.message };
    }
    console.error(clientRequestId, failure);
    return { clientRequestId, ok: false, error: 'Erro inesperado no servidor.' };
  }
}

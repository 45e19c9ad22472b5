import {
  type OrderCounts,
  type OrderStatus,
  type OrderSyncResult,
  orderCreateSchema,
  orderListQuerySchema,
  orderSyncSchema,
} from '@torvi/contracts';
import type { Access, Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { Refusal } from '../server/refusal.ts';
import { listOrders } from './listOrders.ts';
import { openOrder } from './openOrder.ts';
import { inProgress, visibleTo } from './orderList.ts';
import { orderRecord } from './orderRecord.ts';
import { orders } from './orders.ts';
import { receiptOf } from './receipt.ts';
import { bookOrder } from './selling/bookOrder.ts';
import type { SentOrder } from './selling/draft.ts';

const access: Access = { anyOf: ['orders.manage', 'sales.create', 'sales.view_all'] };
const mayCreate: Access = 'sales.create';

export const orderEndpoints = [
  endpoint('GET /orders', { access, query: orderListQuerySchema }, listOrders),

  endpoint('GET /orders/counts', { access }, (call): OrderCounts => {
    const current = [visibleTo(call), { status: inProgress }];
    const groups = orders.groups(call.db, current, { by: ['status', 'isConditional'] });
    const countOf = (isWanted: (group: (typeof groups)[number]) => boolean) =>
      groups.filter(isWanted).reduce((sum, { count }) => sum + count, 0);
    const countWith = (wanted: OrderStatus) =>
      countOf(({ status, isConditional }) => status === wanted && !isConditional);
    return {
      active: countOf(({ isConditional }) => !isConditional),
      conditional: countOf(({ isConditional }) => isConditional === 1),
      open: countWith('open'),
      confirmed: countWith('confirmed'),
      in_progress: countWith('in_progress'),
      ready: countWith('ready'),
      shipped: countWith('shipped'),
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

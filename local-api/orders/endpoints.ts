import {
  type Order,
  type OrderCounts,
  type OrderStatus,
  orderCreateSchema,
  orderListQuerySchema,
  orderSyncSchema,
  sumOf,
} from '@torvi/contracts';
import type { Access } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { listOrders } from './listOrders.ts';
import { inProgress } from './orderFacts.ts';
import { visibleTo } from './orderList.ts';
import { orderRecord } from './orderRecord.ts';
import { orders } from './orders.ts';
import { receiptOf } from './receipt.ts';
import { requireOrderFromUrl } from './requireOrderFromUrl.ts';
import { bookOrder } from './selling/bookOrder.ts';
import { syncOrders } from './selling/syncOrders.ts';

const access: Access = { anyOf: ['orders.manage', 'sales.create', 'sales.view_all'] };
const mayCreate: Access = 'sales.create';

export const orderEndpoints = [
  endpoint('GET /orders', { access, query: orderListQuerySchema }, listOrders),

  endpoint('GET /orders/counts', { access }, (call): OrderCounts => {
    const current = [visibleTo(call), { status: inProgress }];
    const groups = orders.groups(call.db, current, { by: ['status', 'isConditional'] });
    const countOf = (isWanted: (group: (typeof groups)[number]) => boolean) =>
      sumOf(groups.filter(isWanted), ({ count }) => count);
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

  endpoint(
    'POST /orders',
    { access: mayCreate, body: orderCreateSchema },
    (call): Order => orderRecord(call.db, bookOrder(call, call.body)),
  ),

  endpoint(
    'POST /orders/sync',
    { access: 'member', body: orderSyncSchema, prepare: syncOrders },
    (_, results) => ({ results }),
  ),

  endpoint('GET /orders/:id', { access, maxSeen: 1 }, (call) =>
    orderRecord(call.db, requireOrderFromUrl(call)),
  ),
  endpoint('GET /orders/:id/receipt', { access }, receiptOf),
];

import { type OrderCounts, type OrderStatus, searchQuerySchema } from '@torvi/contracts';
import type { Access } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { paged, searchFor } from '../server/lists.ts';
import { openStore } from '../stores/endpoints.ts';
import { isInProgress, orderListItem, visibleOrders } from './orderList.ts';

const access: Access = { anyOf: ['orders.manage', 'sales.create', 'sales.view_all'] };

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
];

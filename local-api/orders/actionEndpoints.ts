import {
  conditionalCloseSchema,
  orderCancelSchema,
  orderChangeSchema,
  orderPaymentsSchema,
  orderReturnSchema,
  orderShippingSchema,
  orderStatusSchema,
  pixQuerySchema,
} from '@torvi/contracts';
import { demandPixCode } from '../pix/pixCode.ts';
import type { Access, Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { setStatus } from './changeOrder.ts';
import { closeConditional } from './conditionals/closeConditional.ts';
import { movedFacts } from './movedFacts.ts';
import { orderRecord } from './orderRecord.ts';
import { addPayments } from './payments/addPayments.ts';
import { owedReader } from './payments/owedOnAccount.ts';
import { txidOf } from './receipt.ts';
import { requireOrderFromUrl } from './requireOrderFromUrl.ts';
import { returnPieces } from './returns/returnPieces.ts';
import type { StoredOrder } from './StoredOrder.ts';
import { cancelOrder, mayCancel } from './status/cancelOrder.ts';
import { saveTracking, updateOrder } from './updateOrder.ts';

const handlesOrders: Access = { anyOf: ['orders.manage', 'sales.create'] };

/** Endpoints for an existing order. Those that change the order return the updated order. */
export const orderActionEndpoints = [
  endpoint('PATCH /orders/:id', { access: handlesOrders, body: orderChangeSchema }, (call) =>
    recordAfter(call, (order) => updateOrder(call, order, call.body)),
  ),
  endpoint(
    'PATCH /orders/:id/shipping',
    { access: 'orders.manage', body: orderShippingSchema },
    (call) => recordAfter(call, (order) => saveTracking(call, order, call.body)),
  ),
  endpoint(
    'POST /orders/:id/status',
    { access: 'orders.manage', body: orderStatusSchema },
    (call) => recordAfter(call, (order) => setStatus(call, order, call.body)),
  ),
  endpoint(
    'POST /orders/:id/payments',
    { access: handlesOrders, body: orderPaymentsSchema },
    (call) => recordAfter(call, (order) => addPayments(call, order, call.body)),
  ),
  endpoint('POST /orders/:id/cancel', { access: mayCancel, body: orderCancelSchema }, (call) =>
    recordAfter(call, (order) => cancelOrder(call, order, call.body)),
  ),
  endpoint('POST /orders/:id/returns', { access: mayCancel, body: orderReturnSchema }, (call) =>
    recordAfter(call, (order) => returnPieces(call, order, call.body)),
  ),
  endpoint(
    'POST /orders/:id/conditional/close',
    { access: 'sales.create', body: conditionalCloseSchema },
    (call) => recordAfter(call, (order) => closeConditional(call, order, call.body)),
  ),

  endpoint('GET /orders/:id/pix', { access: handlesOrders, query: pixQuerySchema }, (call) =>
    demandPixCode(call, call.query.amountCents, txidOf(requireOrderFromUrl(call))),
  ),
];

function recordAfter(call: Call<object>, act: (order: StoredOrder) => StoredOrder) {
  const before = requireOrderFromUrl(call);
  const owedCents = owedReader(call.db)(before);
  const after = act(before);
  call.auditFacts = movedFacts(before, after, call.body, owedCents);
  return orderRecord(call.db, after);
}

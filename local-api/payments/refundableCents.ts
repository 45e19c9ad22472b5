import type { Charge } from '@torvi/contracts';
import { keptCentsOf } from '../orders/payments/paymentState.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';

/** What the customer still has to get back of a charge: what the counter gave her for returned pieces is not given twice. */
export const refundableCents = (
  { status, amountCents }: Pick<Charge, 'status' | 'amountCents'>,
  order: StoredOrder,
) => (status === 'paid' ? Math.max(0, Math.min(amountCents, keptCentsOf(order))) : 0);

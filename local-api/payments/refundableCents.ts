import type { Charge } from '@torvi/contracts';
import { keptCentsOf } from '../orders/payments/paymentState.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';

/** Returns how much of a charge can still be refunded, without what the counter has already given back. */
export const refundableCents = (
  { status, amountCents }: Pick<Charge, 'status' | 'amountCents'>,
  order: StoredOrder,
) => (status === 'paid' ? Math.max(0, Math.min(amountCents, keptCentsOf(order))) : 0);

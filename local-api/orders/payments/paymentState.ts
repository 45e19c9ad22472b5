import {
  awaitsFreight,
  creditMethod,
  type OrderListItem,
  type PaymentMethodType,
  paymentMethodLabels,
  paymentsInForce,
  sumOf,
} from '@torvi/contracts';
import { soldCentsOf } from '../returns/soldPieces.ts';
import type { StoredOrder, StoredPayment } from '../StoredOrder.ts';

type PaymentState = Pick<
  OrderListItem,
  'paidCents' | 'paymentStatus' | 'paymentMethods' | 'paymentNames'
> & { dueCents: number };

/** How far an order is paid. Nobody owes anything for pieces that came back. */
export function paymentStateOf(order: StoredOrder): PaymentState {
  const inForce = paymentsInForce(order);
  const paidCents = sumOfPayments(inForce);
  const soldCents = soldCentsOf(order);
  const dueCents = Math.max(0, soldCents - keptCentsOf(order));
  const paymentMethods = [...new Set(inForce.map(({ method }) => method))];
  const names = inForce.map(({ method, isByCredit }) =>
    isByCredit ? creditMethod.label : paymentMethodLabels[method],
  );
  const state = { paidCents, dueCents, paymentMethods, paymentNames: [...new Set(names)] };
  // What a canceled order brought in may be the customer's credit now.
  const isSpent = order.status === 'canceled' && keptCentsOf(order) <= 0;
  const isReversed = order.payments.length > 0 && (inForce.length === 0 || isSpent);
  const cameBackUnpaid = soldCents === 0 && paidCents < order.totalCents;
  if (isReversed || cameBackUnpaid) return { ...state, paymentStatus: 'refunded' };
  if (dueCents === 0) return { ...state, paymentStatus: 'paid' };
  return { ...state, paymentStatus: paidCents > 0 ? 'partial' : 'unpaid' };
}

/** What the shop still has of the customer's money. Below 0 when her bank gave her back what the shop already had. */
export const keptCentsOf = (order: StoredOrder): number =>
  sumOfPayments(paymentsInForce(order)) - order.refundedCents;

/** What a canceled order left the shop. A payment that came later is the customer's, and so is what went back since. */
export const depositCentsOf = (order: StoredOrder): number =>
  Math.max(0, Math.min(order.depositCents ?? 0, keptCentsOf(order)));

export const isOnAccount = (order: Pick<StoredOrder, 'payments'>): boolean =>
  paymentsInForce(order).some(({ method }) => method === 'store_credit');

/** Notes on payments what was given back of them: first of those made the way in which it went back. */
export function withRefund(
  payments: readonly StoredPayment[],
  way: PaymentMethodType,
  refundCents: number,
): StoredPayment[] {
  let left = refundCents;
  const takeFrom = (isMeant: (payment: StoredPayment) => boolean) => (payment: StoredPayment) => {
    if (payment.canceledAt !== null || !isMeant(payment)) return payment;
    const { amountCents, refundedCents = 0 } = payment;
    const cents = Math.min(left, amountCents - refundedCents);
    left -= cents;
    return { ...payment, refundedCents: refundedCents + cents };
  };
  return payments.map(takeFrom(({ method }) => method === way)).map(takeFrom(() => true));
}

export function sumOfPayments(payments: readonly { amountCents: number }[]): number {
  return sumOf(payments, ({ amountCents }) => amountCents);
}

/** Until when the customer may pay on the site. Null: no deadline, or none before the shop has entered the freight. */
export const paymentDeadlineOf = (order: StoredOrder) =>
  awaitsFreight(order) ? null : order.paymentExpiresAt;

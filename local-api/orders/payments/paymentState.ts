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

/** Returns what has been paid for an order and what is still due. Returned pieces needn't be paid. */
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
  // If the payments of a canceled order were turned into credit for the customer, the order counts as refunded.
  const isSpent = order.status === 'canceled' && keptCentsOf(order) <= 0;
  const isReversed = order.payments.length > 0 && (inForce.length === 0 || isSpent);
  const cameBackUnpaid = soldCents === 0 && paidCents < order.totalCents;
  if (isReversed || cameBackUnpaid) return { ...state, paymentStatus: 'refunded' };
  if (dueCents === 0) return { ...state, paymentStatus: 'paid' };
  return { ...state, paymentStatus: paidCents > 0 ? 'partial' : 'unpaid' };
}

/**
 * Returns how much of the customer's money the store still has. Negative: she was refunded twice, by the store and by
 * her bank.
 */
export const keptCentsOf = (order: StoredOrder): number =>
  sumOfPayments(paymentsInForce(order)) - order.refundedCents;

/**
 * Returns how much the store keeps of a canceled order's payments. Later payments don't raise this amount, but later
 * refunds reduce it.
 */
export const keptDepositCentsOf = (order: StoredOrder): number =>
  Math.max(0, Math.min(order.depositCents ?? 0, keptCentsOf(order)));

export const isOnAccount = (order: Pick<StoredOrder, 'payments'>): boolean =>
  paymentsInForce(order).some(({ method }) => method === 'store_credit');

/** Adds a refund to the `refundedCents` of the payments, beginning with those made by the method `way`. */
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

/**
 * Returns the time until which the customer can pay online. Null: no deadline, or the delivery fee isn't agreed yet.
 */
export const paymentDeadlineOf = (order: StoredOrder) =>
  awaitsFreight(order) ? null : order.paymentExpiresAt;

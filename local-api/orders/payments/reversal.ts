import { type OrderReversal, paymentsInForce, sumOf } from '@torvi/contracts';
import { accountEntries, isReversible } from '../../customers/account.ts';
import type { Db } from '../../database/database.ts';
import { entries } from '../../finance/entries.ts';
import { charges } from '../../payments/charges.ts';
import type { StoredOrder, StoredPayment } from '../StoredOrder.ts';

const isCash = ({ method }: StoredPayment) => method === 'cash';

/** A payment to be given back, less what the customer has had back in cash for returned pieces. */
interface PaymentBack {
  payment: StoredPayment;
  keptCents: number;
}

/** Returns the part of a payment that the customer has yet to get back. */
export const backOf = ({ payment, keptCents }: PaymentBack) => payment.amountCents - keptCents;

/**
 * What the customer had back in cash of the payments in force. Below 0 is what stayed of a refunded charge, for pieces
 * whose worth she has as credit.
 */
export const cashBackCents = (db: Db, { id, payments }: StoredOrder): number =>
  sumOf(entries.find(db, { orderId: id }), ({ amountCents }) => amountCents) -
  sumOf(payments, ({ keptCents = 0 }) => keptCents);

/**
 * What a cancellation undoes of an order's money: the sheet that asks for one tells it, and `reversePayments` does
 * it. What was paid on the site stays in force until its charge is refunded.
 */
export function reversalOf(db: Db, order: StoredOrder) {
  const onAccount = accountEntries.find(db, { orderId: order.id }).filter(isReversible);
  const money = paymentsInForce(order)
    .filter(({ method }) => method !== 'store_credit')
    .sort((a, b) => b.amountCents - a.amountCents);
  const isOnSite = ({ reference }: StoredPayment) => charges.get(db, reference) !== undefined;

  let hadBackCents = cashBackCents(db, order);
  const lessCash = (payment: StoredPayment): PaymentBack => {
    const keptCents = Math.min(Math.max(0, hadBackCents), payment.amountCents);
    hadBackCents -= keptCents;
    return { payment, keptCents };
  };
  const inShop = money.filter((payment) => !isOnSite(payment));
  const paidInShop = [
    ...inShop.filter(isCash),
    ...inShop.filter((payment) => !isCash(payment)),
  ].map(lessCash);
  const paidOnSite = money.filter(isOnSite).map(lessCash);
  // There is no payment to settle the rest with: cash that she had for goods on her account, or the credit.
  return { onAccount, paidInShop, paidOnSite, beyondCents: hadBackCents };
}

export function reversalRecord(db: Db, order: StoredOrder): OrderReversal {
  const { onAccount, paidInShop, paidOnSite, beyondCents } = reversalOf(db, order);
  return {
    moneyCents: sumOf(paidInShop, backOf),
    cashCents: sumOf(
      paidInShop.filter(({ payment }) => isCash(payment)),
      backOf,
    ),
    siteCents: sumOf(paidOnSite, backOf),
    accountCents: -sumOf(onAccount, ({ deltaCents }) => deltaCents) - beyondCents,
  };
}

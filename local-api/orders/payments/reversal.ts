import { type OrderReversal, paymentsInForce, sumOf } from '@torvi/contracts';
import { accountEntries, isReversible } from '../../customers/account.ts';
import type { Db } from '../../database/database.ts';
import { entries } from '../../finance/entries.ts';
import { charges } from '../../payments/charges.ts';
import type { StoredOrder, StoredPayment } from '../StoredOrder.ts';

const isCash = ({ method }: StoredPayment) => method === 'cash';

/** Payment to be refunded. `keptCents`: part that the customer has already got back in cash for returned pieces. */
interface PaymentBack {
  payment: StoredPayment;
  keptCents: number;
}

export const remainingRefundCents = ({ payment, keptCents }: PaymentBack) =>
  payment.amountCents - keptCents;

/**
 * Returns what the customer got back in cash, without the part that belongs to reversed payments. Negative: a charge
 * was refunded only in part, because she already had credit for the rest.
 */
export const refundedCashCentsOf = (db: Db, { id, payments }: StoredOrder): number =>
  sumOf(entries.find(db, { orderId: id }), ({ amountCents }) => amountCents) -
  sumOf(payments, ({ keptCents = 0 }) => keptCents);

/**
 * Calculates what canceling an order refunds: on the customer's account, in the shop and online. The user sees these
 * amounts before confirming, and `reversePayments` books them. Online payments are refunded later, with their charge.
 */
export function reversalOf(db: Db, order: StoredOrder) {
  const onAccount = accountEntries.find(db, { orderId: order.id }).filter(isReversible);
  const money = paymentsInForce(order)
    .filter(({ method }) => method !== 'store_credit')
    .sort((a, b) => b.amountCents - a.amountCents);
  const isOnSite = ({ reference }: StoredPayment) => charges.get(db, reference) !== undefined;

  let hadBackCents = refundedCashCentsOf(db, order);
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
  // `beyondCents`: part of earlier refunds that belongs to none of these payments. It is settled on the customer's
  // account. Positive: cash that she got back for goods on fiado. Negative: credit for pieces that she had paid online.
  return { onAccount, paidInShop, paidOnSite, beyondCents: hadBackCents };
}

export function reversalRecord(db: Db, order: StoredOrder): OrderReversal {
  const { onAccount, paidInShop, paidOnSite, beyondCents } = reversalOf(db, order);
  return {
    moneyCents: sumOf(paidInShop, remainingRefundCents),
    cashCents: sumOf(
      paidInShop.filter(({ payment }) => isCash(payment)),
      remainingRefundCents,
    ),
    siteCents: sumOf(paidOnSite, remainingRefundCents),
    accountCents: -sumOf(onAccount, ({ deltaCents }) => deltaCents) - beyondCents,
  };
}

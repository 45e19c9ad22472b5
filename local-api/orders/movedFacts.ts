import { creditMethod, formatMoney, joined, paymentMethodLabels, roundQty } from '@torvi/contracts';
import { itemsPreview } from './orderFacts.ts';
import { sumOfPayments } from './payments/paymentState.ts';
import type { StoredOrder, StoredPayment } from './StoredOrder.ts';

interface RefundChoice {
  /** How the customer gets back what she has paid too much. */
  refund?: string;
  keepAsCredit?: boolean;
}

/**
 * Returns what a change of an order has done with goods and money, for the activity log: the pieces that came back or
 * were taken in exchange, and the payments that were received, reversed or refunded. `owedCents`: what the customer owed
 * for the order on her account before the change.
 */
export function movedFacts(
  before: StoredOrder,
  after: StoredOrder,
  { refund, keepAsCredit }: RefundChoice,
  owedCents: number,
): Record<string, unknown> {
  const { returned, taken } = movedPieces(before, after);
  const { received, reversed } = movedPayments(before, after);
  const { refundedCents, settledCents, settledText } = settledDebt(before, after, owedCents);
  const movedCents = refundedCents > 0 ? refundedCents - settledCents : sumOfPayments(received);
  const discountCents = after.discountCents - before.discountCents;
  const isCredit = keepAsCredit || refund === 'credit';
  const isSwap = returned.length > 0 && refund === 'none';
  return {
    amountCents: isCredit ? null : movedCents || null,
    creditCents: isCredit ? movedCents || null : null,
    discountCents: discountCents > 0 ? discountCents : null,
    refund: isSwap || (refund === 'cash' && movedCents > 0) ? refund : null,
    returned: itemsPreview({ items: returned }),
    taken: itemsPreview({ items: taken }),
    paymentMethod: received.length === 1 ? received.map(nameOf).join() : paymentsPreview(received),
    reversed: joined(', ', [settledText, paymentsPreview(reversed)]),
    depositCents: (after.depositCents ?? 0) - (before.depositCents ?? 0) || null,
  };
}

/** Returns the pieces that came back, and those that the customer took in exchange. */
function movedPieces(before: StoredOrder, after: StoredOrder) {
  const former = new Map(before.items.map((item) => [item.id, item]));
  const returned = after.items.flatMap((item) => {
    const quantity = roundQty(item.returnedQty - (former.get(item.id)?.returnedQty ?? 0));
    return quantity > 0 ? [{ ...item, quantity }] : [];
  });
  return { returned, taken: after.items.filter(({ id }) => !former.has(id)) };
}

function movedPayments(before: StoredOrder, after: StoredOrder) {
  const former = new Map(before.payments.map((payment) => [payment.id, payment]));
  const received = after.payments.filter(({ id }) => !former.has(id));
  const reversed = after.payments.filter(
    ({ id, canceledAt }) => canceledAt && former.get(id)?.canceledAt === null,
  );
  return { received, reversed };
}

/**
 * Returns the amount of a refund, and the part of it that reduced the customer's debt for the order. Only the rest was
 * paid out or became credit. `settledText`: the reduction of the debt, "Fiado R$ 20,00".
 */
function settledDebt(before: StoredOrder, after: StoredOrder, owedCents: number) {
  const refundedCents = Math.max(0, after.refundedCents - before.refundedCents);
  const settledCents = Math.min(refundedCents, owedCents);
  const fiado = before.payments.findLast(({ method }) => method === 'store_credit');
  const settledText = settledCents > 0 && fiado && `${nameOf(fiado)} ${formatMoney(settledCents)}`;
  return { refundedCents, settledCents, settledText };
}

/** Returns payments as text, without what was refunded earlier: "Dinheiro R$ 30,00, Pix R$ 20,00". */
export function paymentsPreview(payments: readonly StoredPayment[]): string {
  const texts = payments.map((payment) => {
    const { method, amountCents, keptCents = 0, refundedCents = 0 } = payment;
    const earlierCents = method === 'store_credit' ? refundedCents : keptCents;
    return `${nameOf(payment)} ${formatMoney(amountCents - earlierCents)}`;
  });
  return texts.join(', ');
}

const nameOf = ({ label, method, isByCredit }: StoredPayment) =>
  isByCredit ? creditMethod.label : (label ?? paymentMethodLabels[method]);

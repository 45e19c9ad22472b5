import {
  computeSaleTotals,
  type conditionalCloseSchema,
  formatMoney,
  isLent,
  keptLineCents,
  keptTotals,
  type OutputOf,
} from '@torvi/contracts';
import { demandOpenDrawer } from '../../finance/cash/demandOpenDrawer.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { companyOf } from '../../stores/stores.ts';
import { changeOrder } from '../changeOrder.ts';
import { movePieces } from '../orderStock.ts';
import { sumOfPayments } from '../payments/paymentState.ts';
import { bookOnCustomerAccount, demandCreditFor, newPayments } from '../payments/payments.ts';
import { remainingPieces, takeBack } from '../returns/returnedPieces.ts';
import type { StoredOrder } from '../StoredOrder.ts';
import { demandWithinLimit, mayDiscount } from '../selling/soldItem.ts';

type Closing = OutputOf<typeof conditionalCloseSchema>;

/**
 * Closes a conditional: takes back the pieces that the customer doesn't want, and sells her the others at the agreed
 * price. If all pieces come back, the conditional is canceled.
 */
export function closeConditional(call: Call, order: StoredOrder, closing: Closing): StoredOrder {
  if (!isLent(order)) throw refuse.conflict('Esta condicional já foi fechada.');
  const { items, pieces } = takeBack(order, closing.returned);
  const { userId } = call.member;
  movePieces(call, pieces, { type: 'return', orderId: order.id, userId });

  const kept = remainingPieces({ items });
  const now = new Date().toISOString();
  if (kept.length === 0) {
    const reason = 'Todas as peças voltaram.';
    const ended = { status: 'canceled', canceledAt: now, cancelReason: reason } as const;
    const change = { ...ended, items, hasTakenStock: false };
    return changeOrder(call, order, change, { type: 'conditional_closed', message: reason });
  }

  const { discount, payments: sent } = closing;
  const { deliveryFeeCents } = order;
  const { costTotalCents, ...totals } = discount
    ? computeSaleTotals({ lines: kept, discount, deliveryFeeCents })
    : keptTotals(order, kept);
  // A new discount replaces the agreed discount and coupon.
  const withoutAgreement = { couponCode: null, couponId: null, discountReason: null };
  if (discount) demandDiscount(call, totals);
  demandWholePayment(sumOfPayments(sent), totals.totalCents);
  demandCreditFor(call, order.customerId, sent);
  demandOpenDrawer(call, sent);

  const payments = newPayments(call, order.customerId, sent);
  bookOnCustomerAccount(call.db, order, payments, call.member.userId);
  const sold = { status: 'completed', completedAt: now, completedById: userId, payments } as const;
  const change = {
    ...totals,
    ...sold,
    items: items.map((item) => ({ ...item, totalCents: keptLineCents(item) })),
    ...(discount && withoutAgreement),
  };
  return changeOrder(call, order, change, { type: 'conditional_closed', toStatus: 'completed' });
}

function demandWholePayment(paidCents: number, totalCents: number) {
  if (paidCents === totalCents) return;
  const [paid, total] = [paidCents, totalCents].map((cents) => formatMoney(cents));
  throw refuse.unprocessable(
    `Os pagamentos somam ${paid}, e o que ficou com o cliente custa ${total}.`,
  );
}

function demandDiscount(
  call: Call,
  { subtotalCents, discountCents }: { subtotalCents: number; discountCents: number },
) {
  if (discountCents === 0) return;
  call.demand(mayDiscount);
  const { sales } = companyOf(currentStore(call)).settings;
  demandWithinLimit(call, sales, subtotalCents, discountCents);
}

import { randomUUID } from 'node:crypto';
import {
  creditMethod,
  formatMoney,
  ledgerEntryName,
  type OutputOf,
  type PaymentMethod,
  type paymentSchema,
  type RefundMode,
  sumOf,
} from '@torvi/contracts';
import { bookAccountEntry, demandCredit, reverseEntry } from '../../customers/account.ts';
import { customers, type StoredCustomer } from '../../customers/customers.ts';
import type { Db } from '../../database/database.ts';
import { bookRefund } from '../../finance/bookRefund.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { knownMethods } from '../../stores/paymentMethods.ts';
import { companyOf } from '../../stores/stores.ts';
import { returnedCentsOf } from '../returns/soldPieces.ts';
import type { StoredOrder, StoredPayment } from '../StoredOrder.ts';
import { owedReader } from './owedOnAccount.ts';
import { keptCentsOf, sumOfPayments, withRefund } from './paymentState.ts';
import { reversalOf } from './reversal.ts';

export type SentPayment = OutputOf<typeof paymentSchema>;

/**
 * Payments as an order keeps them, under the names that the store has for its methods. Of what was put on fiado, the
 * customer owes only what goes beyond her credit: the device may not have known of it.
 */
export function newPayments(
  call: Call,
  customerId: string | null,
  sent: readonly SentPayment[],
  paidAt = new Date().toISOString(),
): StoredPayment[] {
  const methods = knownMethods(currentStore(call));
  const payments = sent
    .filter(({ amountCents }) => amountCents > 0)
    .map((payment) => newPayment(payment, methods, paidAt));
  return creditFirst(payments, customers.get(call.db, customerId));
}

function newPayment(
  { receivedCents: handedOver, ...payment }: SentPayment,
  methods: readonly PaymentMethod[],
  paidAt: string,
): StoredPayment {
  const { method, methodId, amountCents } = payment;
  const receivedCents = method === 'cash' ? (handedOver ?? amountCents) : null;
  return {
    ...payment,
    id: randomUUID(),
    label: methods.find(({ id, type }) => id === methodId && type === method)?.label ?? null,
    receivedCents,
    changeCents: receivedCents === null ? 0 : receivedCents - amountCents,
    paidAt,
    canceledAt: null,
  };
}

const isCreditOnly = ({ methodId }: Pick<StoredPayment, 'methodId'>) =>
  methodId === creditMethod.id;

/**
 * Where a sale that is over has spent more credit than there is, she owes the rest like any other fiado. Nobody can be
 * asked for it without a name: then that part is still to be paid.
 */
function creditFirst(
  payments: readonly StoredPayment[],
  customer: StoredCustomer | undefined,
): StoredPayment[] {
  let leftCents = Math.max(customer?.balanceCents ?? 0, 0);
  const creditOnlyFirst = [
    ...payments.filter(isCreditOnly),
    ...payments.filter((payment) => !isCreditOnly(payment)),
  ];
  return creditOnlyFirst.flatMap((payment) => {
    if (payment.method !== 'store_credit') return payment;
    const creditCents = Math.min(leftCents, payment.amountCents);
    leftCents -= creditCents;
    const byCredit = { amountCents: creditCents, label: creditMethod.label, isByCredit: true };
    const owed = {
      id: randomUUID(),
      amountCents: customer ? payment.amountCents - creditCents : 0,
      methodId: isCreditOnly(payment) ? null : payment.methodId,
    };
    return [
      ...(creditCents > 0 ? [{ ...payment, ...byCredit }] : []),
      ...(owed.amountCents > 0 ? [{ ...payment, ...owed }] : []),
    ];
  });
}

/** What a sale was to pay with credit that its customer no longer had: she owes it on her account. */
export const beyondCreditCents = (sent: readonly SentPayment[], order: StoredOrder): number =>
  order.customerId
    ? sumOfPayments(sent.filter(isCreditOnly)) - sumOfPayments(order.payments.filter(isCreditOnly))
    : 0;

/** Whoever has credit may spend it. To owe more takes a store that sells on fiado, the right to, and room on the account. */
export function demandCreditFor(
  call: Call,
  customerId: string | null,
  payments: readonly Pick<StoredPayment, 'method' | 'methodId' | 'amountCents'>[],
) {
  const onAccount = payments.filter(({ method }) => method === 'store_credit');
  if (onAccount.length === 0) return;
  const customer = customers.get(call.db, customerId);
  if (!customer) throw refuse.unprocessable('Escolha a cliente do fiado.');
  const creditCents = Math.max(customer.balanceCents, 0);
  if (sumOfPayments(onAccount.filter(isCreditOnly)) > creditCents) {
    const left = creditCents > 0 ? `só tem ${formatMoney(creditCents)}` : 'não tem mais';
    throw refuse.unprocessable(`${customer.name} ${left} de crédito na loja.`);
  }
  const amountCents = sumOfPayments(onAccount);
  if (amountCents <= creditCents) return;
  if (!call.can('customers.fiado')) {
    throw refuse.unprocessable('Você não tem permissão para vender fiado.');
  }
  const { methods } = companyOf(currentStore(call)).settings.payment;
  if (!methods.some(({ type, enabled }) => type === 'store_credit' && enabled)) {
    throw refuse.unprocessable('Esta loja não vende fiado.');
  }
  demandCredit(customer, amountCents);
}

/** Enters what was paid on the customer's account. Money follows from the order itself: see `bookTakings`. */
export function bookOnCustomerAccount(
  db: Db,
  order: StoredOrder,
  payments: readonly StoredPayment[],
  userId: string | null,
) {
  const { id: orderId, number: orderNumber, customerId } = order;
  for (const { method, amountCents, isByCredit = false, paidAt } of payments) {
    if (method !== 'store_credit' || !customerId) continue;
    bookAccountEntry(db, customerId, {
      type: 'charge',
      deltaCents: -amountCents,
      note: ledgerEntryName({ type: 'charge', isByCredit }),
      isByCredit,
      orderId,
      orderNumber,
      userId,
      createdAt: paidAt,
    });
  }
}

interface Refund {
  refund: RefundMode;
  amountCents: number;
  reason: string | null;
}

/**
 * Gives back what a customer has paid too much: as credit on her account, which settles a debt first, or in cash, as
 * far as she has paid what she took on her account.
 */
export function refundExcess(
  call: Call,
  order: StoredOrder,
  { refund, amountCents, reason }: Refund,
): Pick<StoredOrder, 'payments' | 'refundedCents' | 'returnedCents'> {
  if (refund === 'credit' && !order.customerId) {
    throw refuse.unprocessable('Vincule um cliente à venda para gerar vale-troca.');
  }
  const creditCents =
    refund === 'cash' ? Math.min(amountCents, owedReader(call.db)(order)) : amountCents;
  const cashCents = amountCents - creditCents;
  if (cashCents > 0) bookRefund(call, order, cashCents);
  if (creditCents > 0 && order.customerId) {
    const what = refund === 'credit' ? 'Vale-troca' : 'Devolução';
    bookAccountEntry(call.db, order.customerId, {
      type: 'adjustment',
      deltaCents: creditCents,
      note: reason ? `${what}: ${reason}` : what,
      orderId: order.id,
      orderNumber: order.number,
      userId: call.member.userId,
    });
  }
  const lessCredit = withRefund(order.payments, 'store_credit', creditCents);
  return {
    payments: withRefund(lessCredit, 'cash', cashCents),
    refundedCents: order.refundedCents + amountCents,
    returnedCents: returnedCentsOf(order),
  };
}

/** Leaves what an order brought in with the shop, which owes it to the customer from now on. */
export function refundAsCredit(call: Call, order: StoredOrder) {
  const amountCents = Math.max(0, keptCentsOf(order));
  return refundExcess(call, order, { refund: 'credit', amountCents, reason: 'cancelamento' });
}

/** Takes back all that an order did to the money of the shop, refunds for returned pieces included. */
export function reversePayments(
  call: Call,
  order: StoredOrder,
): Pick<StoredOrder, 'payments' | 'refundedCents'> {
  const { onAccount, paidInShop, paidOnSite, beyondCents } = reversalOf(call.db, order);
  const { userId } = call.member;
  for (const entry of onAccount) reverseEntry(call.db, entry, userId);
  if (beyondCents !== 0 && order.customerId) {
    bookAccountEntry(call.db, order.customerId, {
      type: 'adjustment',
      deltaCents: -beyondCents,
      note: beyondCents > 0 ? 'Estorno: já devolvido em dinheiro' : 'Estorno: já pago pelo site',
      orderId: order.id,
      orderNumber: order.number,
      userId,
    });
  }

  const canceledAt = new Date().toISOString();
  const kept = new Map(paidInShop.map(({ payment, keptCents }) => [payment, keptCents]));
  const waiting = paidOnSite.map(({ payment }) => payment);
  return {
    payments: order.payments.map((payment) =>
      payment.canceledAt !== null || waiting.includes(payment)
        ? payment
        : { ...payment, canceledAt, keptCents: kept.get(payment) ?? 0 },
    ),
    refundedCents: sumOf(paidOnSite, ({ keptCents }) => keptCents),
  };
}

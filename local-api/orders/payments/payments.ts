import { randomUUID } from 'node:crypto';
import {
  accountRefusal,
  creditMethod,
  ledgerEntryName,
  type OutputOf,
  type PaymentMethod,
  type paymentSchema,
  type RefundMode,
  sumOf,
} from '@torvi/contracts';
import { bookAccountEntry, reverseEntry } from '../../customers/account.ts';
import { customers, type StoredCustomer } from '../../customers/customers.ts';
import type { Db } from '../../database/database.ts';
import { bookCashRefund } from '../../finance/bookCashRefund.ts';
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
 * Returns payments as an order stores them, with the names of the store's payment methods. Fiado uses up the customer's
 * credit first, even if the device that sent the payment didn't know about this credit.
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
 * Splits payments on the customer's account into credit and debt: her credit is used first, and she owes the rest.
 * Without a customer, nobody can owe it, so these payments are dropped and the amount stays unpaid.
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

/**
 * Returns by how much payments with the customer's credit exceeded this credit. She owes that amount on her account.
 */
export const missingCreditCents = (sent: readonly SentPayment[], order: StoredOrder): number =>
  order.customerId
    ? sumOfPayments(sent.filter(isCreditOnly)) - sumOfPayments(order.payments.filter(isCreditOnly))
    : 0;

/** Refuses payments on a customer's account if there is no customer, or if `accountRefusal` gives a reason. */
export function demandCreditFor(
  call: Call,
  customerId: string | null,
  payments: readonly Pick<StoredPayment, 'method' | 'methodId' | 'amountCents'>[],
) {
  if (payments.every(({ method }) => method !== 'store_credit')) return;
  const customer = customers.get(call.db, customerId);
  if (!customer) throw refuse.unprocessable('Escolha a cliente do fiado.');
  const { methods } = companyOf(currentStore(call)).settings.payment;
  const maySellOnFiado = call.can('customers.fiado');
  const refusal = accountRefusal({ customer, payments, maySellOnFiado, methods });
  if (refusal) throw refuse.unprocessable(refusal);
}

/** Books fiado and credit payments on the customer's account. `bookTakings` books all other payments. */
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
 * Refunds what a customer has paid too much, as credit on her account or in cash. What she still owes for the order on
 * her account is settled first, and only the rest is paid out in cash. Returns the order's fields that change.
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
  if (cashCents > 0) bookCashRefund(call, order, cashCents);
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

/** Turns what the customer has paid for an order into credit on her account. Returns the order's fields that change. */
export function refundAsCredit(call: Call, order: StoredOrder) {
  const amountCents = Math.max(0, keptCentsOf(order));
  return refundExcess(call, order, { refund: 'credit', amountCents, reason: 'cancelamento' });
}

/**
 * Reverses an order's payments and its entries on the customer's account, without what she has already got back. Online
 * payments stay until their charge is refunded. Returns the order's fields that change.
 */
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

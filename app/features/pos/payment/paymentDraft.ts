import { creditMethod, type PaymentInput, type PaymentMethod, sumOf } from '@torvi/contracts';
import type { CartCustomer, PaymentEntry } from '../cart/sale.ts';

/** What is paid so far, and the payment that is being filled in. */
export interface PaymentDraft {
  payments: readonly PaymentEntry[];
  methodId: string | null;
  /** The cash handed over; 0 when nobody typed it, which means the exact amount. */
  receivedCents: number;
  /** The next key of the keypad starts a new amount. */
  isKeypadFresh: boolean;
  installments: number;
  /** What the chosen method takes; 0 for all that remains. */
  splitCents: number;
  /** Somebody asked for more than one method. */
  isSplit: boolean;
}

export const emptyDraft: PaymentDraft = {
  payments: [],
  methodId: null,
  receivedCents: 0,
  isKeypadFresh: true,
  installments: 1,
  splitCents: 0,
  isSplit: false,
};

export interface PaymentAmounts {
  totalCents: number;
  paidCents: number;
  remainingCents: number;
  /** What the chosen method takes. */
  amountCents: number;
  changeCents: number;
  /** What is missing from the cash handed over. */
  shortCents: number;
}

export function amountsOf(
  { payments, splitCents, receivedCents }: PaymentDraft,
  method: PaymentMethod | undefined,
  totalCents: number,
  /** The method can't take more. */
  mostCents = Number.POSITIVE_INFINITY,
): PaymentAmounts {
  const paidCents = sumOf(payments, (payment) => payment.amountCents);
  const remainingCents = Math.max(totalCents - paidCents, 0);
  const amountCents = Math.min(splitCents || remainingCents, remainingCents, mostCents);
  const isCash = method?.type === 'cash' && receivedCents > 0;
  return {
    totalCents,
    paidCents,
    remainingCents,
    amountCents,
    changeCents: isCash ? Math.max(receivedCents - amountCents, 0) : 0,
    shortCents: isCash ? Math.max(amountCents - receivedCents, 0) : 0,
  };
}

/** Paid with what the shop owes the customer. */
export const isByCredit = ({ methodId }: PaymentEntry) => methodId === creditMethod.id;

/** The customer with what the payments so far leave on her account. */
export function customerAfterPayments<Customer extends Pick<CartCustomer, 'balanceCents'>>(
  customer: Customer,
  { payments }: { payments: readonly PaymentInput[] },
): Customer {
  const onAccount = payments.filter(({ method }) => method === 'store_credit');
  const takenCents = sumOf(onAccount, ({ amountCents }) => amountCents);
  return { ...customer, balanceCents: customer.balanceCents - takenCents };
}

/** The payment as it is filled in, or nothing while there is none. */
export function entryOf(
  { receivedCents, installments }: PaymentDraft,
  method: PaymentMethod | undefined,
  amountCents: number,
): PaymentEntry | undefined {
  if (!method || amountCents === 0) return;
  const { type, id, label } = method;
  return {
    method: type,
    methodId: id,
    label,
    amountCents,
    ...(type === 'cash' && { receivedCents: Math.max(receivedCents, amountCents) }),
    installments: type === 'credit_card' ? installments : 1,
  };
}

export function withPayment(draft: PaymentDraft, payment: PaymentEntry): PaymentDraft {
  return { ...emptyDraft, payments: [...draft.payments, payment], isSplit: draft.isSplit };
}

export function withoutPayment(draft: PaymentDraft, payment: PaymentEntry): PaymentDraft {
  const payments = draft.payments.filter((each) => each !== payment);
  return { ...draft, payments, splitCents: 0 };
}

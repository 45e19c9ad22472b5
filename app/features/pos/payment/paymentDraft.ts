import { creditMethod, type PaymentInput, type PaymentMethod, sumOf } from '@torvi/contracts';
import type { CartCustomer, PaymentEntry } from '../cart/sale.ts';

/** Payments added so far, and the form for the next one. */
export interface PaymentDraft {
  payments: readonly PaymentEntry[];
  methodId: string | null;
  /** Cash received. 0: nothing was typed, so the customer is assumed to pay the exact amount. */
  receivedCents: number;
  /** Whether the next key on the keypad starts a new amount instead of adding a digit. */
  isKeypadFresh: boolean;
  installments: number;
  /** Amount to pay with the chosen method. 0: everything that is left to pay. */
  splitCents: number;
  /** Whether the user wants to pay with more than one method. */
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
  /** Amount to pay with the chosen method. */
  amountCents: number;
  changeCents: number;
  /** Amount by which the cash received is too low. */
  shortCents: number;
}

export function amountsOf(
  { payments, splitCents, receivedCents }: PaymentDraft,
  method: PaymentMethod | undefined,
  totalCents: number,
  /** Highest amount that the method can pay, such as the customer's credit. */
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

/** Tells whether the payment uses the customer's credit in the store. */
export const isByCredit = ({ methodId }: PaymentEntry) => methodId === creditMethod.id;

/** Returns the customer with the account balance that is left after these payments. */
export function customerAfterPayments<Customer extends Pick<CartCustomer, 'balanceCents'>>(
  customer: Customer,
  { payments }: { payments: readonly PaymentInput[] },
): Customer {
  const onAccount = payments.filter(({ method }) => method === 'store_credit');
  const takenCents = sumOf(onAccount, ({ amountCents }) => amountCents);
  return { ...customer, balanceCents: customer.balanceCents - takenCents };
}

/** Returns the payment that is being filled in. Undefined: no method is chosen, or nothing is left to pay. */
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

export function addPayment(draft: PaymentDraft, payment: PaymentEntry): PaymentDraft {
  return { ...emptyDraft, payments: [...draft.payments, payment], isSplit: draft.isSplit };
}

export function withoutPayment(draft: PaymentDraft, payment: PaymentEntry): PaymentDraft {
  const payments = draft.payments.filter((each) => each !== payment);
  return { ...draft, payments, splitCents: 0 };
}

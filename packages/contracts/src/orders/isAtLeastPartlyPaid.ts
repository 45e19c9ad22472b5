import { creditMethod } from '../company/paymentSettings.ts';
import type { OrderPayment } from './order.ts';
import type { PaymentInput } from './requests.ts';

interface Paid {
  payments?:
    | readonly (Pick<PaymentInput, 'method' | 'methodId'> &
        Partial<Pick<OrderPayment, 'isByCredit' | 'canceledAt'>>)[]
    | undefined;
}

/**
 * Tells whether the customer has paid at least a part of an order. Store credit counts as paid. Fiado doesn't, because
 * the customer still owes it.
 */
export function isAtLeastPartlyPaid({ payments = [] }: Paid): boolean {
  return payments.some(({ method, methodId, isByCredit, canceledAt }) => {
    const isOwed = method === 'store_credit' && methodId !== creditMethod.id && !isByCredit;
    return !isOwed && !canceledAt;
  });
}

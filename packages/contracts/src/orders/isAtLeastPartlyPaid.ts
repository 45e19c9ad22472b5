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
 * Tells whether an order has any payment in force. Fiado doesn't count, since the customer still owes it; store credit
 * does.
 */
export function isAtLeastPartlyPaid({ payments = [] }: Paid): boolean {
  return payments.some(({ method, methodId, isByCredit, canceledAt }) => {
    const isOwed = method === 'store_credit' && methodId !== creditMethod.id && !isByCredit;
    return !isOwed && !canceledAt;
  });
}

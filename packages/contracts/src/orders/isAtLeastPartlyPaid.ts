import { creditMethod } from '../company/paymentSettings.ts';
import type { OrderPayment } from './order.ts';
import type { PaymentInput } from './requests.ts';

interface Paid {
  payments?:
    | readonly (Pick<PaymentInput, 'method' | 'methodId'> &
        Partial<Pick<OrderPayment, 'isByCredit' | 'canceledAt'>>)[]
    | undefined;
}

/** Whether the shop has money of the customer for an order, or for a part of it. What she only owes is none. */
export function isAtLeastPartlyPaid({ payments = [] }: Paid): boolean {
  return payments.some(({ method, methodId, isByCredit, canceledAt }) => {
    const isOwed = method === 'store_credit' && methodId !== creditMethod.id && !isByCredit;
    return !isOwed && !canceledAt;
  });
}

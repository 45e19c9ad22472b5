import { type Order, type OrderPayment, paymentMethodLabels } from '@torvi/contracts';

/** The payments that count: a reversed one is kept, but is nobody's money any more. */
export function paymentsInForce({ payments }: Pick<Order, 'payments'>): OrderPayment[] {
  return payments.filter(({ canceledAt }) => canceledAt === null);
}

/** As the store called the method when it was paid. */
export function paymentName({ label, method }: Pick<OrderPayment, 'label' | 'method'>): string {
  return label || paymentMethodLabels[method];
}

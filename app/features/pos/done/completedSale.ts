import type { Order, PaymentMethodType } from '@torvi/contracts';
import { paymentsInForce } from '#features/orders/shared/paymentsInForce.ts';
import type { OfflineReceipt } from '../checkout/offlineReceipt.ts';

/** What the cashier reads once a sale is done, wherever it is kept. */
export interface CompletedSale {
  totalCents: number;
  changeCents: number;
  lines: SoldLine[];
  payments: { method: PaymentMethodType; label: string | null; amountCents: number }[];
  /** What the customer still has to pay. */
  dueCents: number;
}

interface SoldLine {
  name: string;
  variantName: string | null;
  quantity: number;
  totalCents: number;
}

export function fromOrder(order: Order): CompletedSale {
  const { totalCents, changeCents, items, paymentStatus, paidCents } = order;
  return {
    totalCents,
    changeCents,
    lines: items,
    payments: paymentsInForce(order),
    dueCents: paymentStatus === 'paid' ? 0 : totalCents - paidCents,
  };
}

export function fromDevice(receipt: OfflineReceipt): CompletedSale {
  const payments = receipt.payments.map((payment) => ({ ...payment, label: null }));
  return { ...receipt, payments, dueCents: 0 };
}

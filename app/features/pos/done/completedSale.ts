import {
  isAtLeastPartlyPaid,
  isLent,
  type Order,
  type PaymentMethodType,
  paymentsInForce,
  sumOf,
} from '@torvi/contracts';
import type { pageOwnerKey } from '#core/platform/pageOwner.ts';
import { returnByText } from '#features/orders/shared/orderFacts.ts';
import type { OfflineReceipt, SaleKind, SoldLine } from '../checkout/offlineReceipt.ts';

/**
 * Navigation state that the confirmation page needs. The page opens only for the user to whom the sale is confirmed.
 */
export interface SaleHandover {
  owner: ReturnType<typeof pageOwnerKey>;
  receipt?: OfflineReceipt;
  /** Order as recorded by the server. Absent: the server hasn't confirmed the sale yet. */
  order?: Order | undefined;
  /** Whether the page that charged the sale was closed before it could show this confirmation. */
  isLate?: boolean;
}

/** Data for the confirmation page, from an order on the server or from a sale saved on the device. */
export interface CompletedSale {
  kind: SaleKind;
  totalCents: number;
  changeCents: number;
  lines: SoldLine[];
  payments: { method: PaymentMethodType; label: string | null; amountCents: number }[];
  dueCents: number;
  /** Text with the return date of items lent on trial. Undefined: nothing is lent. */
  returnBy?: string | undefined;
  /** Whether the order isn't confirmed yet, so that its items can still be sold to other customers. */
  isUnconfirmed: boolean;
}

export function saleFromOrder(order: Order, timezone: string): CompletedSale {
  const { totalCents, changeCents, items, paymentStatus, paidCents } = order;
  const isSettled = paymentStatus === 'paid' || isLent(order);
  const sold = order.completedAt ? 'Venda' : 'Pedido';
  return {
    kind: isLent(order) ? 'Condicional' : sold,
    totalCents,
    changeCents,
    lines: items,
    payments: paymentsInForce(order),
    dueCents: isSettled ? 0 : totalCents - paidCents,
    returnBy: isLent(order) ? returnByText(order.conditionalDueAt, timezone) : undefined,
    isUnconfirmed: order.status === 'open' && !isLent(order),
  };
}

export function saleFromReceipt(receipt: OfflineReceipt, timezone: string): CompletedSale {
  const payments = receipt.payments.map((payment) => ({ label: null, ...payment }));
  const returnBy = returnByText(receipt.conditionalDueAt, timezone);
  const paidCents = sumOf(payments, ({ amountCents }) => amountCents);
  return {
    ...receipt,
    payments,
    dueCents: returnBy ? 0 : receipt.totalCents - paidCents,
    returnBy,
    // The server confirms an order when it receives the first payment.
    isUnconfirmed: receipt.kind === 'Pedido' && !isAtLeastPartlyPaid(receipt),
  };
}

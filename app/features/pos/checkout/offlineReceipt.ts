import { lineTotalCents, type PaymentInput, sumOf } from '@torvi/contracts';
import type { CartLine, Sale, SaleRequest } from '../cart/sale.ts';
import { cartItemsCount } from '../cart/useCartTotals.ts';

type LabeledPayment = PaymentInput & { label?: string };

export interface SoldLine {
  name: string;
  variantName: string | null;
  unit: string;
  quantity: number;
  totalCents: number;
}

/** Sale, items lent on trial, or order to be prepared. */
export type SaleKind = 'Venda' | 'Condicional' | 'Pedido';

/** Details of a sale that can be shown before the server has confirmed it. */
export interface OfflineReceipt {
  kind: SaleKind;
  clientRequestId: string;
  totalCents: number;
  changeCents: number;
  itemsCount: number;
  customerName: string | null;
  customerPhone: string | null;
  lines: (SoldLine & Pick<CartLine, 'key'>)[];
  payments: (Pick<PaymentInput, 'method' | 'methodId' | 'amountCents'> & { label?: string })[];
  /** Time by which items lent on trial must be returned. Null: nothing is lent. */
  conditionalDueAt: string | null;
  /** Whether a product is sold out once this sale is confirmed. Absent in sales saved by earlier versions. */
  takesLastPiece?: boolean;
  createdAt: string;
}

export function offlineReceipt(
  { clientRequestId, complete, conditional }: SaleRequest,
  sale: Sale,
  payments: readonly LabeledPayment[],
  totalCents: number,
): OfflineReceipt {
  const sold = complete ? 'Venda' : 'Pedido';
  return {
    kind: conditional ? 'Condicional' : sold,
    clientRequestId,
    totalCents,
    changeCents: sumOf(payments, changeOf),
    itemsCount: cartItemsCount(sale.lines),
    customerName: sale.customer?.name ?? null,
    customerPhone: sale.customer?.phone ?? null,
    lines: sale.lines.map(({ key, name, variantName, unit, quantity, unitPriceCents }) => ({
      key,
      name,
      variantName,
      unit,
      quantity,
      totalCents: lineTotalCents(quantity, unitPriceCents),
    })),
    payments: payments.map(({ method, methodId, label, amountCents }) => ({
      method,
      ...(methodId && { methodId }),
      ...(label && { label }),
      amountCents,
    })),
    conditionalDueAt: conditional?.dueAt ?? null,
    takesLastPiece: sale.lines.some(
      ({ stock, quantity }) => stock !== null && stock > 0 && stock <= quantity,
    ),
    createdAt: new Date().toISOString(),
  };
}

function changeOf({ amountCents, receivedCents }: PaymentInput): number {
  return Math.max((receivedCents ?? amountCents) - amountCents, 0);
}

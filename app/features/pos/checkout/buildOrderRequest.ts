import { isBrought, type OrderItemInput, type PaymentInput } from '@torvi/contracts';
import {
  type CartLine,
  chargedDeliveryFee,
  destinationOf,
  type Sale,
  type SaleRequest,
} from '../cart/sale.ts';

export interface PaymentEntry extends PaymentInput {
  /** The store's name of the method, for the screen. */
  label: string;
}

export interface SubmitOptions {
  /** False for an order to prepare and for a conditional. */
  complete: boolean;
  /** As the payment screen shows it. */
  totalCents: number;
  /** Only of a conditional: when the pieces are due back. */
  conditionalDueAt?: string | undefined;
}

export function buildOrderRequest(
  sale: Sale,
  payments: readonly PaymentEntry[],
  { complete, conditionalDueAt }: SubmitOptions,
): SaleRequest {
  return {
    clientRequestId: newClientRequestId(),
    source: 'pos',
    complete,
    customerId: sale.customer?.id ?? null,
    sellerId: sale.sellerId,
    items: sale.lines.map(itemOf),
    discount: sale.discount,
    discountReason: sale.discountReason,
    couponCode: sale.couponCode,
    deliveryType: sale.deliveryType,
    deliveryFeeCents: chargedDeliveryFee(sale),
    deliveryAddress: isBrought(sale.deliveryType) ? destinationOf(sale) : null,
    notes: sale.notes,
    payments: [...payments],
    conditional: conditionalDueAt === undefined ? null : { dueAt: conditionalDueAt },
  };
}

function newClientRequestId(): string {
  // Pages that were not opened over a secure connection have no `randomUUID`.
  return crypto.randomUUID?.() ?? `${Date.now()}-${randomLetters(10)}`;
}

function randomLetters(count: number): string {
  const bytes = crypto.getRandomValues(new Uint8Array(count));
  return Array.from(bytes, (byte) => (byte % 36).toString(36)).join('');
}

/** The server knows what its products cost. Only a price that was changed by hand is sent along. */
function itemOf(line: CartLine): OrderItemInput {
  const isCustom = line.productId === null;
  const isRepriced = line.unitPriceCents !== line.defaultPriceCents;
  return {
    productId: line.productId,
    variantId: line.variantId,
    quantity: line.quantity,
    notes: line.notes,
    ...(isCustom && { name: line.name }),
    ...((isCustom || isRepriced) && { unitPriceCents: line.unitPriceCents }),
  };
}

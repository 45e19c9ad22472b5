import { isBrought, type OrderItemInput } from '@torvi/contracts';
import {
  type CartLine,
  chargedDeliveryFeeCents,
  destinationOf,
  type PaymentEntry,
  type Sale,
  type SaleRequest,
} from '../cart/sale.ts';

export interface SubmitOptions {
  /** False for an order to prepare and for a conditional. */
  complete: boolean;
  /** As the payment screen shows it. */
  totalCents: number;
  /** Only of a conditional: when the pieces are due back. */
  conditionalDueAt?: string | undefined;
}

/** The server books a sale once by its id, however often the request arrives. */
export function buildOrderRequest(
  sale: Sale,
  payments: readonly PaymentEntry[],
  { complete, conditionalDueAt }: SubmitOptions,
): SaleRequest {
  return {
    clientRequestId: sale.id,
    source: 'pos',
    complete,
    customerId: sale.customer?.id ?? null,
    sellerId: sale.sellerId,
    items: sale.lines.map(itemOf),
    discount: sale.discount,
    discountReason: sale.discountReason,
    couponCode: sale.couponCode,
    deliveryType: sale.deliveryType,
    deliveryFeeCents: chargedDeliveryFeeCents(sale),
    deliveryAddress: isBrought(sale.deliveryType) ? destinationOf(sale) : null,
    notes: sale.notes,
    conditional: conditionalDueAt === undefined ? null : { dueAt: conditionalDueAt },
    payments: [...payments],
  };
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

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
  /** False: the order still has to be prepared, or the items are lent on trial (*condicional*). */
  complete: boolean;
  totalCents: number;
  /** Time by which items lent on trial must be returned. Undefined: nothing is lent. */
  conditionalDueAt?: string | undefined;
}

/**
 * Builds the request that books a sale. The server recognises the sale's id, so repeated requests book it only once.
 */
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

/**
 * Builds one item of the request. The server knows the prices of its products, so only prices entered by hand are sent.
 */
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

import { isBrought, type OrderCreateRequest, type OrderItemInput } from '@torvi/contracts';
import {
  type BegunSale,
  type CartLine,
  chargedDeliveryFee,
  destinationOf,
  type PaymentEntry,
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

/**
 * The same sale has the same id, however often and in whatever way it is paid: the server books it once. After a power
 * cut the cart may be the one of a moment before the sale. By `saleId` it is known with other contents, too.
 */
export function buildOrderRequest(
  sale: BegunSale,
  payments: readonly PaymentEntry[],
  { complete, conditionalDueAt }: SubmitOptions,
): SaleRequest {
  const content: OrderCreateRequest = {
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
    conditional: conditionalDueAt === undefined ? null : { dueAt: conditionalDueAt },
  };
  const clientRequestId = `${sale.id}-${checksum(JSON.stringify(content))}`;
  return { ...content, clientRequestId, saleId: sale.id, payments: [...payments] };
}

/** Tells what one cart held at different times apart. Browsers offer theirs only over a secure connection. */
function checksum(text: string): string {
  let [one, other] = [0x811c9dc5, 0x9e3779b9];
  for (let at = 0; at < text.length; at += 1) {
    const code = text.charCodeAt(at);
    one = Math.imul(one ^ code, 0x01000193);
    other = Math.imul(other ^ code, 0x85ebca6b);
  }
  return [one, other].map((sum) => (sum >>> 0).toString(36)).join('');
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

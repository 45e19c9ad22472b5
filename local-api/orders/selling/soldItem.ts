import {
  chargedPriceCents,
  discountLimitPercent,
  isDiscountOverLimit,
  type OutputOf,
  type orderItemSchema,
  type SalesSettings,
} from '@torvi/contracts';
import { products } from '../../products/products.ts';
import type { Access, Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import type { Draft } from './draft.ts';
import { orderItem, presentCostFields, typedItem } from './orderItem.ts';

type SentItem = OutputOf<typeof orderItemSchema>;

export const mayDiscount: Access = { anyOf: ['sales.discount', 'sales.change_price'] };

/**
 * Creates an order item from a sent one. Deleted products can still be sold, since the seller has the piece in hand.
 * Refuses a changed price beyond the user's discount limit, except in offline sales.
 */
export function soldItem(
  call: Call,
  sent: SentItem,
  { sales, isPast }: Pick<Draft, 'sales' | 'isPast'>,
): StoredOrderItem {
  const { productId, variantId, name, unitPriceCents } = sent;
  if (!productId) return typedItem(name ?? 'Item avulso', unitPriceCents ?? 0, sent);

  const product = call.find(products, productId);
  if (!product) throw refuse.notFound('Um dos produtos não é desta loja. Tire-o da venda.');

  const variant = product.variants.find(({ id }) => id === variantId) ?? null;
  const isAsked = variantId !== null || product.variants.some(({ isActive }) => isActive);
  if (!isPast && !variant && isAsked) {
    throw refuse.unprocessable(`Escolha de novo a variação de “${product.name}”.`);
  }

  const usualCents = chargedPriceCents(product, variant);
  if (!isPast && unitPriceCents !== null && unitPriceCents !== usualCents) {
    call.demand(mayDiscount);
    demandWithinLimit(call, sales, usualCents, usualCents - unitPriceCents, product.name);
  }
  return { ...orderItem(call.db, product, variant, sent), ...presentCostFields(product, variant) };
}

/**
 * Refuses a discount above the user's limit. `goods`: name of the discounted product. Undefined: the discount is on the
 * whole sale.
 */
export function demandWithinLimit(
  call: Call,
  sales: SalesSettings,
  fullCents: number,
  discountCents: number,
  goods?: string,
) {
  const limit = discountLimitPercent(call.member, sales);
  if (!isDiscountOverLimit(fullCents, discountCents, limit)) return;
  const place = goods ? ` em “${goods}”` : '';
  throw refuse.unprocessable(
    `Desconto${place} acima do seu limite de ${limit}%. Peça para um gerente.`,
  );
}

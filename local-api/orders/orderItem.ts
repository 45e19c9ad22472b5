/*
 * Copies a product's name, code, unit, prices and cost into a new order line, where the variant's
 * values take precedence over the product's.
 */
import { randomUUID } from 'node:crypto';
import { lineTotalCents, type ProductVariant } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { media } from '../media/media.ts';
import { chargedPriceCents } from '../products/prices.ts';
import type { StoredProduct } from '../products/products.ts';
import type { StoredOrderItem } from './orders.ts';

/** A line with the product as it is now, at the price charged for it now. */
export function orderItem(
  db: Db,
  product: StoredProduct,
  variant: ProductVariant | null,
  quantity: number,
): StoredOrderItem {
  // The total uses the charged price, while `listPriceCents` keeps the variant's or product's own
  // price.
  const unitPriceCents = chargedPriceCents(product, variant);
  // `??` falls back only on null or undefined, so a variant's price or cost of 0 is kept.
  return {
    id: randomUUID(),
    productId: product.id,
    variantId: variant?.id ?? null,
    name: product.name,
    variantName: variant?.name ?? null,
    sku: variant?.sku ?? product.code,
    imageUrl: media.get(db, product.mediaIds[0])?.thumbUrl ?? null,
    unit: product.unit,
    quantity,
    returnedQty: 0,
    unitPriceCents,
    listPriceCents: variant?.priceCents ?? product.priceCents,
    unitCostCents: variant?.costCents ?? product.costCents,
    totalCents: lineTotalCents(quantity, unitPriceCents),
    notes: null,
  };
}

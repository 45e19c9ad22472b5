import { randomUUID } from 'node:crypto';
import { chargedPriceCents, lineTotalCents, type ProductVariant } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { thumbUrlOf } from '../../media/media.ts';
import { products, type StoredProduct } from '../../products/products.ts';
import { costCentsOf } from '../../products/stockedItems.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';

interface Sold {
  quantity: number;
  /** Price that the customer pays. Null or absent: the product's current price. */
  unitPriceCents?: number | null;
  notes?: string | null;
}

/** Creates an order item from a product, with its current name, price and cost. */
export function orderItem(
  db: Db,
  product: StoredProduct,
  variant: ProductVariant | null,
  { quantity, unitPriceCents, notes = null }: Sold,
): StoredOrderItem {
  const chargedCents = unitPriceCents ?? chargedPriceCents(product, variant);
  return {
    id: randomUUID(),
    productId: product.id,
    variantId: variant?.id ?? null,
    name: product.name,
    variantName: variant?.name ?? null,
    sku: variant?.sku ?? product.code,
    imageUrl: thumbUrlOf(db, product.mediaIds),
    unit: product.unit,
    quantity,
    returnedQty: 0,
    unitPriceCents: chargedCents,
    listPriceCents: variant?.priceCents ?? product.priceCents,
    unitCostCents: costCentsOf({ product, variant }),
    totalCents: lineTotalCents(quantity, chargedCents),
    notes,
  };
}

/** Returns what goods cost now. For offline sales, `atFormerCost` replaces it by the cost at the time of the sale. */
export const presentCostFields = (product: StoredProduct, variant: ProductVariant | null) => ({
  unitCostCents: costCentsOf({ product, variant }),
  costedAt: new Date().toISOString(),
});

/**
 * Returns today's price of an item. If its variant was deleted, returns the product's price. Undefined: the item isn't
 * a registered product.
 */
export function presentPriceCents(
  db: Db,
  { productId, variantId }: Pick<StoredOrderItem, 'productId' | 'variantId'>,
): number | undefined {
  const product = products.get(db, productId);
  return (
    product &&
    chargedPriceCents(
      product,
      product.variants.find(({ id }) => id === variantId),
    )
  );
}

/** Creates an order item for goods that aren't registered as a product. */
export function typedItem(name: string, unitPriceCents: number, sold: Sold): StoredOrderItem {
  const { quantity, notes = null } = sold;
  return {
    id: randomUUID(),
    productId: null,
    variantId: null,
    name,
    variantName: null,
    sku: null,
    imageUrl: null,
    unit: 'un',
    quantity,
    returnedQty: 0,
    unitPriceCents,
    listPriceCents: unitPriceCents,
    unitCostCents: null,
    totalCents: lineTotalCents(quantity, unitPriceCents),
    notes,
  };
}

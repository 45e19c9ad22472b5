import { randomUUID } from 'node:crypto';
import { lineTotalCents, type ProductVariant } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { thumbUrlOf } from '../../media/media.ts';
import { chargedPriceCents } from '../../products/prices.ts';
import { products, type StoredProduct } from '../../products/products.ts';
import { costCentsOf } from '../../products/stockedItems.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';

interface Sold {
  quantity: number;
  /** The product's own price when absent. */
  unitPriceCents?: number | null;
  notes?: string | null;
}

/** A line with the product as it is now. */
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

/** What goods cost just now. Sales of a device that was offline are older. */
export const presentCost = (product: StoredProduct, variant: ProductVariant | null) => ({
  unitCostCents: costCentsOf({ product, variant }),
  costedAt: new Date().toISOString(),
});

/** What customers pay today for goods of an order. A variant that is gone costs what its product does. */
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

/** Goods that were typed in at the counter. */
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

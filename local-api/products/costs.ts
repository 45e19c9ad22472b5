import { type ProductVariant, roundHalfUp } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from './products.ts';
import { shelfKey } from './stockedItems.ts';

interface Arrival {
  quantity: number;
  unitCostCents: number;
}

/** Tells apart what has an average cost of its own. A variant without one shares its product's. */
export const costKey = (product: StoredProduct, variant: ProductVariant | null) =>
  shelfKey(product.id, hasOwnCost(variant) ? variant.id : null);

const hasOwnCost = (variant: ProductVariant | null): variant is ProductVariant =>
  variant !== null && variant.costCents !== null;

/** Brings the average cost up to date with pieces that are about to enter the stock. */
export function averageInCost(
  db: Db,
  product: StoredProduct,
  variant: ProductVariant | null,
  arrivals: readonly Arrival[],
) {
  setAverageCost(db, product.id, variant, averageCostWith(product, variant, arrivals));
}

export function setAverageCost(
  db: Db,
  productId: string,
  variant: ProductVariant | null,
  costCents: number | null,
) {
  if (!hasOwnCost(variant)) {
    products.change(db, productId, { costCents });
    return;
  }
  const variants = products
    .get(db, productId)
    ?.variants.map((each) => (each.id === variant.id ? { ...each, costCents } : each));
  products.change(db, productId, { variants });
}

/** What a piece costs on average once these have arrived. */
export function averageCostWith(
  product: StoredProduct,
  variant: ProductVariant | null,
  arrivals: readonly Arrival[],
): number | null {
  const { costCents } = hasOwnCost(variant) ? variant : product;
  return averaged({ held: piecesHeld(product, variant), costCents }, arrivals);
}

/** They are rounded together, not one by one. */
export function averaged(
  { held, costCents }: { held: number; costCents: number | null },
  arrivals: readonly Arrival[],
): number | null {
  const quantity = arrivals.reduce((sum, each) => sum + each.quantity, 0);
  if (quantity <= 0) return costCents;
  const valueCents = arrivals.reduce((sum, each) => sum + each.quantity * each.unitCostCents, 0);
  if (costCents === null || held <= 0) return roundHalfUp(valueCents / quantity);
  return roundHalfUp((held * costCents + valueCents) / (held + quantity));
}

function piecesHeld(product: StoredProduct, variant: ProductVariant | null): number {
  if (!variant) return product.stock;
  if (hasOwnCost(variant)) return variant.stock;
  return product.variants
    .filter((each) => !hasOwnCost(each))
    .reduce((sum, { stock }) => sum + stock, 0);
}

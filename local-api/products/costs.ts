import { type ProductVariant, roundHalfUp } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from './products.ts';

interface Arrival {
  quantity: number;
  unitCostCents: number;
}

/**
 * Brings the average cost up to date with pieces that are about to enter the stock. A variant without a
 * cost of its own shares its product's.
 */
export function averageInCost(
  db: Db,
  product: StoredProduct,
  variant: ProductVariant | null,
  arrival: Arrival,
) {
  if (variant && variant.costCents !== null) {
    const costCents = averageCostCents(variant.stock, variant.costCents, arrival);
    const variants = product.variants.map((each) =>
      each.id === variant.id ? { ...each, costCents } : each,
    );
    products.change(db, product.id, { variants });
    return;
  }
  const sharing = product.variants.filter(({ costCents }) => costCents === null);
  const held = variant ? sharing.reduce((sum, { stock }) => sum + stock, 0) : product.stock;
  const costCents = averageCostCents(held, product.costCents, arrival);
  products.change(db, product.id, { costCents });
}

function averageCostCents(held: number, costCents: number | null, arrival: Arrival): number {
  const { quantity, unitCostCents } = arrival;
  if (costCents === null || held <= 0) return unitCostCents;
  return roundHalfUp((held * costCents + quantity * unitCostCents) / (held + quantity));
}

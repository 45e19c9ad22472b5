import { groupedBy, type ProductVariant, roundHalfUp, sumOf } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from './products.ts';

/** Pieces that came of some goods. Their average cost follows from these. */
export interface Arrival {
  /** Whose cost they have a say in: see `costOwnerId`. */
  variantId: string | null;
  /** How many there were before. */
  held: number;
  quantity: number;
  unitCostCents: number;
  /** With which purchase they came, on which of its lines, and when. */
  purchaseId?: string | null;
  itemId?: string | null | undefined;
  receivedAt?: string | undefined;
}

/** All that came of each product, under its id. */
export const arrivals = new Collection('arrivals', {
  columns: ({ companyId }: { id: string; companyId: string; all: Arrival[] }) => ({ companyId }),
  indexes: [['companyId']],
});

const hasOwnCost = ({ costCents }: ProductVariant) => costCents !== null;

/** The variant, when it has a cost of its own. Null is the product, whose cost the others share. */
export const costOwnerId = (variant: ProductVariant | null) =>
  variant && hasOwnCost(variant) ? variant.id : null;

export function averageOf(all: readonly Arrival[], ownerId: string | null): number | null {
  const came = all.filter(({ variantId }) => variantId === ownerId);
  // What was received at once is rounded together, not one by one.
  const receipts = groupedBy(came, (each) => each.receivedAt ?? each);
  return [...receipts.values()].reduce<number | null>(averaged, null);
}

function averaged(costCents: number | null, pieces: readonly Arrival[]): number | null {
  const held = pieces[0]?.held ?? 0;
  const quantity = sumOf(pieces, (each) => each.quantity);
  const valueCents = sumOf(pieces, (each) => each.quantity * each.unitCostCents);
  if (costCents !== null && held > 0) {
    return roundHalfUp((held * costCents + valueCents) / (held + quantity));
  }
  // A gift doesn't tell what the next one will cost. What somebody typed came with no purchase.
  if (valueCents === 0 && pieces[0]?.receivedAt) return costCents;
  return quantity > 0 ? roundHalfUp(valueCents / quantity) : null;
}

/** Pieces that are about to enter the stock. */
export function newArrival(
  { manageStock, stock, variants }: StoredProduct,
  variant: ProductVariant | null,
  pieces: Omit<Arrival, 'variantId' | 'held'>,
): Arrival {
  const variantId = costOwnerId(variant);
  const sharing = variants.filter((each) => costOwnerId(each) === variantId);
  const held = variants.length > 0 ? sumOf(sharing, (each) => each.stock) : stock;
  // What nobody counts says nothing of how much there is.
  return { ...pieces, variantId, held: manageStock ? held : 0 };
}

/** Somebody's word on what goods cost: from then on it holds, as if all there is had come at it. */
export const typedCost = (variantId: string | null, costCents: number | null): Arrival => ({
  variantId,
  held: 0,
  quantity: costCents === null ? 0 : 1,
  unitCostCents: costCents ?? 0,
});

/** All that came of a product. A cost that doesn't follow from it was typed since. */
export function arrivalsOf(db: Db, product: StoredProduct): Arrival[] {
  const known = arrivals.get(db, product.id)?.all ?? [];
  const typed = [{ id: null, costCents: product.costCents }, ...product.variants.filter(hasOwnCost)]
    .filter(({ id, costCents }) => averageOf(known, id) !== costCents)
    .map(({ id, costCents }) => typedCost(id, costCents));
  return [...known, ...typed];
}

/** Writes down what comes of a product, or what it cost after all, and lets its costs follow. */
export function changeArrivals(db: Db, id: string, change: (all: Arrival[]) => Arrival[]) {
  const product = products.get(db, id);
  if (!product) return;
  const all = change(arrivalsOf(db, product));
  arrivals.put(db, { id, companyId: product.companyId, all });
  products.change(db, id, {
    costCents: averageOf(all, null),
    lastCostCents: all.findLast((each) => each.itemId && each.unitCostCents > 0)?.unitCostCents,
    variants: product.variants.map((each) =>
      hasOwnCost(each) ? { ...each, costCents: averageOf(all, each.id) } : each,
    ),
  });
}

/** Older shops took what came for free for the cost of what comes next. */
export function forgetCostsOfGifts(db: Db) {
  for (const { id, all } of arrivals.all(db)) {
    const product = products.get(db, id);
    const costAfter = (ownerId: string | null, costCents: number | null) => {
      const last = all.findLast(({ variantId }) => variantId === ownerId);
      const isOfGift =
        costCents === 0 && last?.unitCostCents === 0 && last.held <= 0 && last.receivedAt;
      return isOfGift ? averageOf(all, ownerId) : costCents;
    };
    if (!product) continue;
    const variants = product.variants.map((each) => ({
      ...each,
      costCents: costAfter(each.id, each.costCents),
    }));
    products.change(db, id, { costCents: costAfter(null, product.costCents), variants });
  }
}

import { isDeepStrictEqual } from 'node:util';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { recostPieces } from '../orders/recostPieces.ts';
import { type Arrival, type Costs, costsThrough, typedCost } from './costs.ts';
import { products, type StoredProduct } from './products.ts';

type ArrivalLog = { id: string; companyId: string; all: Arrival[] };

/** All that came of each product, under its id. What was never bought nor priced anew has none. */
export const arrivals = new Collection('arrivals', {
  columns: ({ companyId }: ArrivalLog) => ({ companyId }),
  indexes: [['companyId']],
});

/** All that came of a product. Before anything did, it costs what it was registered with. */
export function arrivalsOf(db: Db, product: StoredProduct): readonly Arrival[] {
  const log = arrivals.get(db, product.id);
  if (log) return log.all;
  return [{ ...product, id: null }, ...product.variants]
    .filter(({ costCents }) => costCents !== null)
    .map(({ id, costCents }) => typedCost(id, costCents, product.createdAt));
}

/**
 * The only way to another cost: writes down what comes of some products, or what it cost after all. Their costs
 * follow, and those of what was sold and lost since then.
 */
export function changeArrivals(
  db: Db,
  productIds: Iterable<string>,
  change: (all: readonly Arrival[], product: StoredProduct) => readonly Arrival[],
) {
  const recosted = [...productIds].flatMap((id) => {
    const product = products.get(db, id);
    if (!product) return [];
    const known = arrivalsOf(db, product);
    const all = [...change(known, product)];
    const [before, after] = [costsThrough(product, known), costsThrough(product, all)];
    arrivals.put(db, { id, companyId: product.companyId, all });
    const costs = after.at(-1);
    products.change(db, id, {
      costCents: costs?.productCents ?? null,
      lastCostCents: all.findLast((each) => each.itemId && each.unitCostCents > 0)?.unitCostCents,
      variants: product.variants.map((variant) => ({
        ...variant,
        costCents: costs?.ownCents.get(variant.id) ?? null,
      })),
    });
    const since = firstDifference(before, after);
    const came = all.slice(known.length);
    return since === undefined ? [] : [{ product, since, before, after, came }];
  });
  recostPieces(db, recosted);
}

function firstDifference(before: readonly Costs[], after: readonly Costs[]): string | undefined {
  const index = after.findIndex((costs, place) => !isDeepStrictEqual(costs, before[place]));
  return after[index]?.since;
}

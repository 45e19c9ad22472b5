import { isDeepStrictEqual } from 'node:util';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { recostPieces } from '../orders/recostPieces.ts';
import { type Arrival, type Costs, costAt, costsThrough, newArrival, typedCost } from './costs.ts';
import { products, type StoredProduct } from './products.ts';

type ArrivalLog = { id: string; companyId: string; all: Arrival[] };

/** All that came of each product, under its id. What was never bought nor priced anew has none. */
export const arrivals = new Collection('arrivals', {
  columns: ({ companyId }: ArrivalLog) => ({ companyId }),
  indexes: [['companyId']],
});

/**
 * All that came of a product. Before anything did, it costs what it was registered with. Variants of which nothing
 * came have a line without pieces: they were there when others came, and keep their cost.
 */
export function arrivalsOf(db: Db, product: StoredProduct): readonly Arrival[] {
  const log = arrivals.get(db, product.id)?.all ?? registeredCosts(product);
  const known = new Set(log.map(({ variantId }) => variantId));
  const others = product.variants.filter(({ id }) => !known.has(id));
  const none = { quantity: 0, unitCostCents: 0, receivedAt: new Date().toISOString() };
  return [...log, ...others.map((variant) => newArrival(product, variant, none))];
}

/** What goods cost at a moment that may have gone by. */
export function formerCost(db: Db, { productId, variantId }: Goods, at: string) {
  const product = products.get(db, productId);
  return product && costAt(costsThrough(product, arrivalsOf(db, product)), variantId, at);
}

export type Goods = Pick<Arrival, 'variantId'> & { productId: string | null };

const registeredCosts = (product: StoredProduct): Arrival[] =>
  [{ ...product, id: null }, ...product.variants]
    .filter(({ costCents }) => costCents !== null)
    .map(({ id, costCents }) => typedCost(id, costCents, product.createdAt));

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
    const before = costsThrough(product, known);
    const after = keepArrivals(db, product, all);
    const came = all.slice(known.length);
    // Pieces without a cost change none, but they may have been sold before they came.
    const since =
      firstDifference(before, after) ?? came.find((each) => each.quantity > 0)?.receivedAt;
    return since === undefined ? [] : [{ product, since, before, after, came }];
  });
  recostPieces(db, recosted);
}

/** The product says what it costs by now. */
export function keepArrivals(db: Db, product: StoredProduct, all: readonly Arrival[]): Costs[] {
  const { id, companyId, variants } = product;
  arrivals.put(db, { id, companyId, all: [...all] });
  const history = costsThrough(product, all);
  const { productCents = null, ownCents } = history.at(-1) ?? {};
  products.change(db, id, {
    costCents: productCents,
    lastCostCents: all.findLast((each) => each.itemId && each.unitCostCents > 0)?.unitCostCents,
    variants: variants.map((each) => ({ ...each, costCents: ownCents?.get(each.id) ?? null })),
  });
  return history;
}

/** Since when goods cost something else. A cost that is gone leaves its moment to the next one. */
function firstDifference(before: readonly Costs[], after: readonly Costs[]): string | undefined {
  const [short, long] = before.length < after.length ? [before, after] : [after, before];
  const place = long.findIndex((costs, index) => !isDeepStrictEqual(costs, short[index]));
  return [short[place]?.since, long[place]?.since].filter((since) => since !== undefined).sort()[0];
}

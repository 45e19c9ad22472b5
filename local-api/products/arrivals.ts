import { isDeepStrictEqual } from 'node:util';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { recostPieces } from '../orders/recostPieces.ts';
import { type Arrival, type Costs, costAt, costHistory, newArrival, typedCost } from './costs.ts';
import { products, type StoredProduct } from './products.ts';

type ArrivalLog = { id: string; companyId: string; all: Arrival[] };

/**
 * Logs of arrivals and of costs that users entered: one log for each product, under the product's id. New products may
 * have none yet.
 */
export const arrivals = new Collection('arrivals', {
  columns: ({ companyId }: ArrivalLog) => ({ companyId }),
  indexes: [['companyId']],
});

/**
 * Returns the arrivals of a product and the costs that users entered for it. Without a log, these are the costs from
 * its registration. Variants that aren't in the log get an entry without pieces, so that they keep their cost when
 * other variants arrive.
 */
export function arrivalsOf(db: Db, product: StoredProduct): readonly Arrival[] {
  const log = arrivals.get(db, product.id)?.all ?? registeredCosts(product);
  const known = new Set(log.map(({ variantId }) => variantId));
  const others = product.variants.filter(({ id }) => !known.has(id));
  const none = { quantity: 0, unitCostCents: 0, receivedAt: new Date().toISOString() };
  return [...log, ...others.map((variant) => newArrival(product, variant, none))];
}

/**
 * Returns a function that finds the unit cost of goods at a given time. If no cost was known then, it returns the first
 * one that became known later. The cost history of each product is calculated only once.
 */
export function formerCostFinder(db: Db, at: string) {
  const histories = new Map<string | null, readonly Costs[]>();
  return ({ productId, variantId }: Goods) => {
    const history = histories.get(productId) ?? costHistoryOf(db, productId);
    histories.set(productId, history);
    return costAt(history, variantId, at);
  };
}

function costHistoryOf(db: Db, productId: string | null): readonly Costs[] {
  const product = products.get(db, productId);
  return product ? costHistory(product, arrivalsOf(db, product)) : [];
}

export type Goods = Pick<Arrival, 'variantId'> & { productId: string | null };

const registeredCosts = (product: StoredProduct): Arrival[] =>
  [{ ...product, id: null }, ...product.variants]
    .filter(({ costCents }) => costCents !== null)
    .map(({ id, costCents }) => typedCost(id, costCents, product.createdAt));

/**
 * Changes the arrival logs of products, and with them the products' costs and those of earlier sales and losses. Every
 * change of a cost goes through this function.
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
    const before = costHistory(product, known);
    const after = keepArrivals(db, product, all);
    const came = all.slice(known.length);
    // Pieces without a cost don't change the cost history. But if they were sold before they arrived, their sales must
    // still take the cost from the time of arrival.
    const since =
      firstDifference(before, after) ?? came.find((each) => each.quantity > 0)?.receivedAt;
    return since === undefined ? [] : [{ product, since, before, after, came }];
  });
  recostPieces(db, recosted);
}

/**
 * Saves the arrival log of a product, updates the current costs of the product and its variants, and returns the cost
 * history.
 */
export function keepArrivals(db: Db, product: StoredProduct, all: readonly Arrival[]): Costs[] {
  const { id, companyId, variants } = product;
  arrivals.put(db, { id, companyId, all: [...all] });
  const history = costHistory(product, all);
  const { productCents = null, ownCents } = history.at(-1) ?? {};
  products.change(db, id, {
    costCents: productCents,
    lastCostCents: all.findLast((each) => each.itemId && each.unitCostCents > 0)?.unitCostCents,
    variants: variants.map((each) => ({ ...each, costCents: ownCents?.get(each.id) ?? null })),
  });
  return history;
}

/** Returns the time from which two cost histories differ. Undefined: they are equal. */
function firstDifference(before: readonly Costs[], after: readonly Costs[]): string | undefined {
  const [short, long] = before.length < after.length ? [before, after] : [after, before];
  const place = long.findIndex((costs, index) => !isDeepStrictEqual(costs, short[index]));
  return [short[place]?.since, long[place]?.since].filter((since) => since !== undefined).sort()[0];
}

import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { recostOrder } from '../orders/keepOrder.ts';
import { orders } from '../orders/orders.ts';
import { purchases, type StoredPurchaseItem } from '../purchases/purchases.ts';
import { arrivals, arrivalsOf, type Goods, keepArrivals } from './arrivals.ts';
import {
  type Arrival,
  areNear,
  type Costs,
  costAt,
  costHistory,
  costIn,
  typedCost,
} from './costs.ts';
import { products, type StoredProduct } from './products.ts';
import { movements } from './stock.ts';

type OldItem = StoredPurchaseItem & { costBeforeCents?: number | null };

/**
 * Creates the arrival logs that older databases lack, from stock movements and from the earlier costs that purchase
 * items had.
 */
export function migrateArrivals(db: Db) {
  if (arrivals.first(db, { id: { not: '' } })) return;
  const costsBefore = new Map<string | null | undefined, number | null>();
  for (const purchase of purchases.all(db)) {
    const items = purchase.items.map(({ costBeforeCents, ...item }: OldItem) => {
      if (costBeforeCents !== undefined) costsBefore.set(item.id, costBeforeCents);
      return item;
    });
    purchases.put(db, { ...purchase, items });
  }
  const ofPurchases = movements.find(db, { purchaseId: { not: null } });
  for (const id of new Set(ofPurchases.map(({ productId }) => productId))) {
    const product = products.get(db, id);
    if (!product) continue;
    const { companyId, variants } = product;
    const all: Arrival[] = [];
    const heldOf = new Map<string | null, number>();
    for (const move of movements.find(db, { productId: id })) {
      const { purchaseId, purchaseItemId: itemId, quantity, unitCostCents } = move;
      const receivedAt = move.createdAt;
      const owner = variants.find((each) => each.id === move.variantId && each.costCents !== null);
      const variantId = owner?.id ?? null;
      const held = heldOf.get(variantId) ?? 0;
      heldOf.set(variantId, roundQty(held + quantity));
      if (unitCostCents === null) continue;
      const costCents = costsBefore.get(itemId);
      const isBegun = all.some((each) => each.purchaseId === purchaseId);
      if (costCents !== undefined && !isBegun && costCents !== lastCost(product, all, variantId)) {
        all.push(typedCost(variantId, costCents, receivedAt));
      }
      all.push({ variantId, held, quantity, unitCostCents, purchaseId, itemId, receivedAt });
    }
    arrivals.put(db, { id, companyId, all });
  }
}

function lastCost(product: StoredProduct, all: readonly Arrival[], variantId: string | null) {
  const costs = costHistory(product, all).at(-1);
  return costs ? costIn(costs, variantId) : null;
}

/**
 * Adds `receivedAt` and `isTyped` to costs that users entered, because older logs lack both fields. `receivedAt` is
 * copied from the entry before.
 */
function datedLog(all: readonly Arrival[]): Arrival[] {
  let latest = '';
  return all.map((each) => {
    latest = each.receivedAt ?? latest;
    const isTyped = !each.purchaseId && each.held === 0;
    return { ...each, receivedAt: latest, ...(isTyped && { isTyped }) };
  });
}

/**
 * Adds the current costs to older logs, which lack some of the costs that users entered. Without them, the next
 * calculation would give these products another cost.
 */
export function migrateTypedCosts(db: Db) {
  for (const { id: productId, companyId, all } of arrivals.all(db)) {
    const product = products.get(db, productId);
    if (!product) continue;
    const log = datedLog(all);
    const receivedAt = log.at(-1)?.receivedAt ?? product.createdAt;
    for (const { id, costCents } of [{ ...product, id: null }, ...product.variants]) {
      const isTold = !costCents || costCents === lastCost(product, log, id);
      if (!isTold) log.push(typedCost(id, costCents, receivedAt));
    }
    arrivals.put(db, { id: productId, companyId, all: log });
  }
}

/**
 * Recalculates all product costs. Older databases had 0 for unknown costs, and one average for all variants. Sales and
 * losses keep their costs, except those without any.
 */
export function migrateRealCosts(db: Db) {
  const histories = new Map<string, Costs[]>();
  for (const product of products.each(db, { id: { not: '' } })) {
    const all = arrivalsOf(db, product);
    const sizes = arrivalsOfSizes(db, product, all);
    const isUneven = (costHistory(product, sizes).at(-1)?.ownCents.size ?? 0) > 0;
    histories.set(product.id, keepArrivals(db, product, isUneven ? sizes : all));
  }
  const costOf = ({ productId, variantId }: Goods, at: string) =>
    costAt(histories.get(productId ?? '') ?? [], variantId, at);
  for (const order of orders.each(db, { id: { not: '' } })) {
    recostOrder(db, order, (item) => {
      const cost = costOf(item, order.createdAt);
      const unitCostCents = item.unitCostCents || (cost?.unitCostCents ?? null);
      // Items that were sold before any cost was known get the first known cost. With `costedAt`, later corrections of
      // this cost apply to these items, too.
      const isLate = cost && cost.since > order.createdAt && !item.costedAt;
      if (unitCostCents === item.unitCostCents && !isLate) return item;
      return { ...item, unitCostCents, ...(isLate && { costedAt: cost.since }) };
    });
  }
  for (const lost of movements.find(db, { isLoss: true, lostCents: 0 })) {
    const unitCostCents = costOf(lost, lost.createdAt)?.unitCostCents ?? null;
    movements.put(db, { ...lost, unitCostCents });
  }
}

/**
 * Returns the log with arrivals of single variants. Older logs have one entry for the whole product, so the variant and
 * its earlier stock come from the stock movements.
 */
function arrivalsOfSizes(db: Db, product: StoredProduct, all: readonly Arrival[]): Arrival[] {
  const { id: productId, variants } = product;
  const moves = variants.length > 0 ? movements.find(db, { productId }) : [];
  const isShared = (each: Arrival) => each.variantId === null && !each.isTyped && each.quantity > 0;
  // An entry without pieces for each variant, so that it keeps its cost when only other variants arrive.
  const present = variants.flatMap(({ id }): Arrival[] => {
    const first = moves.find(({ variantId }) => variantId === id);
    const none = { held: 0, quantity: 0, unitCostCents: 0 };
    return first ? [{ variantId: id, ...none, receivedAt: first.createdAt }] : [];
  });
  const log = all.flatMap((each, place): Arrival[] => {
    const { purchaseId, itemId, quantity, receivedAt, unitCostCents } = each;
    if (isShared(each)) {
      const index = moves.findIndex(
        (move) =>
          move.purchaseId === (purchaseId ?? null) &&
          move.purchaseItemId === itemId &&
          move.quantity === quantity &&
          move.createdAt === receivedAt,
      );
      const [move] = index < 0 ? [] : moves.splice(index, 1);
      const isThere = move && variants.some(({ id }) => id === move.variantId);
      if (!isThere) return [each];
      const held = roundQty(move.balanceAfter - quantity);
      return [{ ...each, variantId: move.variantId, held }];
    }
    // Removes a cost that was logged with a purchase although it only repeats the average with another rounding.
    const isNoted = all.some((other) => isShared(other) && other.receivedAt === receivedAt);
    const averageCents = isNoted ? lastCost(product, all.slice(0, place), null) : null;
    const isRepeated = averageCents !== null && areNear(unitCostCents, averageCents);
    return each.variantId === null && isRepeated ? [] : [each];
  });
  return [...present, ...log].sort((a, b) => a.receivedAt.localeCompare(b.receivedAt));
}

import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { recostOrder } from '../orders/keepOrder.ts';
import { orders } from '../orders/orders.ts';
import { purchases, type StoredPurchaseItem } from '../purchases/purchases.ts';
import { arrivals, arrivalsOf } from './arrivals.ts';
import { type Arrival, costAt, costIn, costsThrough, typedCost } from './costs.ts';
import { products, type StoredProduct } from './products.ts';
import { movements } from './stock.ts';

type OldItem = StoredPurchaseItem & { costBeforeCents?: number | null };

/** Older databases have only movements, and purchases whose lines say what their goods cost before. */
export function keepOldArrivals(db: Db) {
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
  const costs = costsThrough(product, all).at(-1);
  return costs ? costIn(costs, variantId) : null;
}

/** Older shops took what came for free for the cost of what comes next. */
export function forgetCostsOfGifts(db: Db) {
  for (const { id, all } of arrivals.all(db)) {
    const product = products.get(db, id);
    const costAfter = (ownerId: string | null, costCents: number | null) => {
      const last = all.findLast(({ variantId }) => variantId === ownerId);
      const isOfGift =
        costCents === 0 && last?.unitCostCents === 0 && last.held <= 0 && last.purchaseId;
      return product && isOfGift ? lastCost(product, datedLog(all), ownerId) : costCents;
    };
    if (!product) continue;
    const variants = product.variants.map((each) => ({
      ...each,
      costCents: costAfter(each.id, each.costCents),
    }));
    products.change(db, id, { costCents: costAfter(null, product.costCents), variants });
  }
}

/** Older logs don't say when somebody typed a cost, nor that she did. */
function datedLog(all: readonly Arrival[]): Arrival[] {
  let latest = '';
  return all.map((each) => {
    latest = each.receivedAt ?? latest;
    const isTyped = !each.purchaseId && each.held === 0;
    return { ...each, receivedAt: latest, ...(isTyped && { isTyped }) };
  });
}

/**
 * Older shops logged what came, but not each cost that was typed, and left what they had sold without a cost as
 * it was. What their goods cost by now stays.
 */
export function tellLateCosts(db: Db) {
  for (const { id: productId, companyId, all } of arrivals.all(db)) {
    const product = products.get(db, productId);
    if (!product) continue;
    const log = datedLog(all);
    const receivedAt = log.at(-1)?.receivedAt ?? product.createdAt;
    for (const { id, costCents } of [{ ...product, id: null }, ...product.variants]) {
      const isTold = costCents === null || costCents === lastCost(product, log, id);
      if (!isTold) log.push(typedCost(id, costCents, receivedAt));
    }
    arrivals.put(db, { id: productId, companyId, all: log });
    // What only ever came for free.
    products.change(db, productId, {
      costCents: product.costCents ?? lastCost(product, log, null),
    });
  }
  for (const order of orders.each(db, { costlessIds: { not: '' } })) {
    recostOrder(db, order, (item) => {
      const product = item.unitCostCents === null && products.get(db, item.productId);
      if (!product) return item;
      const history = costsThrough(product, arrivalsOf(db, product));
      const cost = costAt(history, item.variantId, order.createdAt);
      return cost ? { ...item, unitCostCents: cost.unitCostCents } : item;
    });
  }
}

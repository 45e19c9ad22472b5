import { groupedBy, type ProductVariant, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { averaged, costKey, setAverageCost } from '../products/costs.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { movements, type StoredMovement } from '../products/stock.ts';
import { costCentsOf, stockedItem } from '../products/stockedItems.ts';
import {
  landedCostsOf,
  purchases,
  type StoredPurchase,
  type StoredPurchaseItem,
} from './purchases.ts';

interface Correction {
  item: StoredPurchaseItem;
  product: StoredProduct;
  variant: ProductVariant | null;
  fromCents: number;
  toCents: number;
}

/**
 * What a purchase costs may be corrected after its goods have come. The average cost becomes what it would be had
 * they come at the right one: of the difference, pieces that are still there take their share. Purchases that came
 * later begin with that average, so that they can be corrected too.
 */
export function correctCosts(db: Db, before: StoredPurchase, after: StoredPurchase) {
  const groups = groupedBy(correctionsOf(db, before, after), ({ product, variant }) =>
    costKey(product, variant),
  );
  for (const [key, corrections] of groups) {
    const [first] = corrections;
    const product = products.get(db, first?.product.id);
    if (!first || !product) continue;
    const { variant, fromCents, toCents, item } = first;
    if (product.lastCostCents === fromCents) {
      products.change(db, product.id, { lastCostCents: toCents });
    }
    const moved = movements
      .find(db, { productId: product.id })
      .filter((move) => costKey(product, variantOf(product, move.variantId)) === key);
    const knownCents = costCentsOf(stockedItem(product, variant));
    if (!moved.some(({ purchaseId }) => purchaseId === after.id)) {
      // Goods that nobody counts cost what the last ones did.
      if (knownCents === fromCents) setAverageCost(db, product.id, variant, toCents);
      continue;
    }
    const corrected = moved.map((move) => correctedMove(move, after.id, corrections));
    for (const [at, move] of corrected.entries()) if (move !== moved[at]) movements.put(db, move);

    const costBefore = item.costBeforeCents ?? null;
    const former = averagesSince(moved, after.id, costBefore);
    const next = averagesSince(corrected, after.id, costBefore);
    // Whoever has typed another cost since then knows better.
    if (knownCents === former.costCents) setAverageCost(db, product.id, variant, next.costCents);
    for (const [purchaseId, formerCents] of former.beforeEach) {
      const costBeforeCents = next.beforeEach.get(purchaseId) ?? null;
      const later = purchases.get(db, purchaseId);
      if (!later || costBeforeCents === formerCents) continue;
      const items = later.items.map((each) =>
        each.productId === product.id &&
        costKey(product, variantOf(product, each.variantId)) === key &&
        each.costBeforeCents === formerCents
          ? { ...each, costBeforeCents }
          : each,
      );
      purchases.change(db, purchaseId, { items });
    }
  }
}

const variantOf = ({ variants }: StoredProduct, id: string | null) =>
  variants.find((variant) => variant.id === id) ?? null;

function correctionsOf(db: Db, before: StoredPurchase, after: StoredPurchase): Correction[] {
  const [former, landed] = [landedCostsOf(before), landedCostsOf(after)];
  return after.items.flatMap((item, index) => {
    const product = products.get(db, item.productId);
    const place = before.items.findIndex(({ id }) => id === item.id);
    const fromCents = former[place]?.landedUnitCostCents;
    const toCents = landed[index]?.landedUnitCostCents;
    if (!product || item.receivedQty === 0 || fromCents === undefined) return [];
    if (toCents === undefined || toCents === fromCents) return [];
    return [{ item, product, variant: variantOf(product, item.variantId), fromCents, toCents }];
  });
}

function correctedMove(
  move: StoredMovement,
  purchaseId: string,
  corrections: readonly Correction[],
): StoredMovement {
  if (move.purchaseId !== purchaseId) return move;
  const line = corrections.find(({ item, fromCents }) =>
    move.purchaseItemId
      ? item.id === move.purchaseItemId
      : item.variantId === move.variantId && fromCents === move.unitCostCents,
  );
  return line ? { ...move, unitCostCents: line.toCents } : move;
}

interface Averages {
  /** After everything that came with the purchase and since. */
  costCents: number | null;
  /** Before each purchase that came later, by its id. */
  beforeEach: Map<string, number | null>;
}

/** The average cost from the first receipt of a purchase on. */
function averagesSince(
  moves: readonly StoredMovement[],
  purchaseId: string,
  costBeforeCents: number | null,
): Averages {
  const beforeEach: Averages['beforeEach'] = new Map();
  const begun = new Set<string | null>();
  let held = 0;
  let costCents = costBeforeCents;
  // What comes at once is averaged at once.
  const receipts = groupedBy(moves, (move) =>
    move.purchaseId ? `${move.purchaseId} ${move.createdAt}` : move.id,
  );
  for (const receipt of receipts.values()) {
    const from = receipt[0]?.purchaseId ?? null;
    if (from !== null && !begun.has(from) && begun.has(purchaseId)) beforeEach.set(from, costCents);
    begun.add(from);
    const arrivals = receipt.flatMap(({ quantity, unitCostCents }) =>
      unitCostCents === null ? [] : [{ quantity, unitCostCents }],
    );
    if (begun.has(purchaseId)) costCents = averaged({ held, costCents }, arrivals);
    held += sumOf(receipt, ({ quantity }) => quantity);
  }
  return { costCents, beforeEach };
}

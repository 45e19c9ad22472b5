import { groupedBy, type ProductVariant, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { averaged, costKey, setAverageCost } from '../products/costs.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { movements, type StoredMovement } from '../products/stock.ts';
import { costCentsOf, stockedItem } from '../products/stockedItems.ts';
import { landedCostsOf, type StoredPurchase, type StoredPurchaseItem } from './purchases.ts';

interface Correction {
  item: StoredPurchaseItem;
  product: StoredProduct;
  variant: ProductVariant | null;
  fromCents: number;
  toCents: number;
}

/**
 * What a purchase costs may be corrected after its goods have come. The average cost becomes what it would be had
 * they come at the right one: of the difference, pieces that are still there take their share.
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
    const corrected = moved.map((move) => correctedMove(move, after.id, corrections));
    for (const move of corrected) if (!moved.includes(move)) movements.put(db, move);

    const costBefore = item.costBeforeCents ?? null;
    const averageAfter = (moves: readonly StoredMovement[]) =>
      averageSince(moves, after.id, costBefore);
    // Whoever has typed another cost since then knows better.
    const isAveraged = costCentsOf(stockedItem(product, variant)) === averageAfter(moved);
    if (isAveraged) setAverageCost(db, product.id, variant, averageAfter(corrected));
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
  // Paid and free pieces of one variant stand on two lines, and came at two costs.
  const own = corrections.filter(({ item }) => item.variantId === move.variantId);
  const line = own.find(({ fromCents }) => fromCents === move.unitCostCents);
  return line ? { ...move, unitCostCents: line.toCents } : move;
}

/** The average cost after everything that came with a purchase and since. */
function averageSince(
  moves: readonly StoredMovement[],
  purchaseId: string,
  costBeforeCents: number | null,
): number | null {
  let held = 0;
  let costCents = costBeforeCents;
  let hasBegun = false;
  // What comes at once is averaged at once.
  const receipts = groupedBy(moves, (move) =>
    move.purchaseId ? `${move.purchaseId} ${move.createdAt}` : move.id,
  );
  for (const receipt of receipts.values()) {
    hasBegun ||= receipt.some((move) => move.purchaseId === purchaseId);
    const arrivals = receipt.flatMap(({ quantity, unitCostCents }) =>
      unitCostCents === null ? [] : [{ quantity, unitCostCents }],
    );
    if (hasBegun) costCents = averaged({ held, costCents }, arrivals);
    held += sumOf(receipt, ({ quantity }) => quantity);
  }
  return costCents;
}

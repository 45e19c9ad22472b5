import { groupedBy, roundQty, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredProduct } from '../products/products.ts';
import { movements, type StoredMovement } from '../products/stock.ts';
import { shelfKey } from '../products/stockedItems.ts';
import {
  countLines,
  differenceOf,
  inventoryCounts,
  type StoredCount,
  type StoredLine,
} from './counts.ts';

/**
 * Returns how many pieces of each line were lost, by line id. Negative: pieces that had been booked as lost were found
 * again. If earlier counts found too many pieces, this surplus may explain why pieces are missing now. Such pieces
 * aren't lost. The surplus of the same variant is used first, then that of the product's other variants.
 */
export function lossesOf(db: Db, count: StoredCount, lines: readonly StoredLine[]) {
  const earlier = lastCounted(db, count, lines);
  const moves = movements.find(db, {
    productId: { oneOf: [...new Set(earlier.map(({ productId }) => productId))] },
    type: ofCounts,
    inventoryCountId: { oneOf: [...new Set(earlier.map(({ countId }) => countId))] },
  });
  const earlierOf = groupedBy(earlier, ({ productId }) => productId);
  const movesOf = groupedBy(moves, ({ productId }) => productId);
  const products = [...groupedBy(lines, ({ productId }) => productId)];
  return new Map(
    products.flatMap(([id, sizes]) =>
      lossesOfProduct(sizes, earlierOf.get(id) ?? [], movesOf.get(id) ?? []),
    ),
  );
}

type Counted = Pick<StoredLine, 'countId' | 'productId' | 'variantId'>;

/**
 * Returns in which applied counts the products of some lines were counted, the oldest first. Counts before the last
 * three of each line are left out, since `lossesOfProduct` doesn't need them.
 */
function lastCounted(db: Db, { companyId }: StoredCount, lines: readonly StoredLine[]): Counted[] {
  const found: Counted[] = [];
  const timesCounted = new Map<string, number>();
  const timesOf = (line: Omit<Counted, 'countId'>) =>
    timesCounted.get(shelfKey(line.productId, line.variantId)) ?? 0;
  let missing = lines;
  for (const { id: countId } of appliedCounts(db, companyId).reverse()) {
    if (missing.length === 0) break;
    const productId = { oneOf: [...new Set(missing.map((line) => line.productId))] };
    const counted = { countId, productId, standing: isCounted };
    for (const line of countLines.groups(db, counted, { by: ['productId', 'variantId'] })) {
      found.push({ ...line, countId });
      timesCounted.set(shelfKey(line.productId, line.variantId), timesOf(line) + 1);
    }
    missing = missing.filter((line) => timesOf(line) < 3);
  }
  return found.reverse();
}

const appliedCounts = (db: Db, companyId: string) =>
  inventoryCounts.find(db, { companyId, status: 'applied' });

/** With a list of the other values, SQLite would read all lines of a count to find those of one product. */
const isCounted = { not: 'pending' } as const;

/**
 * Returns the condition for lines that were counted in applied counts. Products without such lines have no losses yet:
 * their first count only records the stock.
 */
export function appliedLinesCondition(db: Db, { companyId }: Pick<StoredCount, 'companyId'>) {
  return { countId: appliedCounts(db, companyId).map(({ id }) => id), standing: isCounted };
}

const ofCounts = ['inventory', 'adjustment'] as const;

/** Returns how many pieces of a product a count has booked as lost, without those that were found again. */
export function lostIn(db: Db, productId: string, countId: string): number {
  const moves = movements.find(db, { productId, type: ofCounts });
  return leftOf(moves, [countId], ({ lost = 0 }) => lost);
}

/**
 * Adds up a quantity over several counts, the oldest first. The sum never falls below 0, so missing pieces cancel out
 * an earlier surplus but not a later one.
 */
const leftOf = (
  moves: readonly StoredMovement[],
  countIds: readonly string[],
  quantityOf: (move: StoredMovement) => number,
) =>
  countIds.reduce((left, id) => {
    const ofCount = moves.filter(({ inventoryCountId }) => inventoryCountId === id);
    return Math.max(0, roundQty(left + sumOf(ofCount, quantityOf)));
  }, 0);

function lossesOfProduct(
  lines: readonly StoredLine[],
  earlier: readonly Counted[],
  moves: readonly StoredMovement[],
): [lineId: string, lost: number][] {
  const lastIds = [...new Set(earlier.map(({ countId }) => countId))].slice(-2);
  const sizes = lines.map((line) => {
    const { id, variantId, countedQty } = line;
    const ofSize = earlier.filter((each) => each.variantId === variantId);
    const [first] = ofSize;
    // The first count only records the stock, so its surplus is usually ignored. Only the second count uses this
    // surplus, because the first count may have been too high. But if the second count finds no pieces at all, the
    // surplus is ignored there, too.
    const counts = ofSize
      .slice(-2)
      .map(({ countId }) => countId)
      .filter((countId) => countId !== first?.countId || (ofSize.length === 1 && countedQty));
    const found = leftOf(moves, counts, ({ quantity, lost = 0, ...move }) =>
      move.variantId === variantId ? quantity + lost : 0,
    );
    const missing = first ? -(differenceOf(line) ?? 0) : 0;
    const again = missingAgain(missing, found);
    return { id, missing: missing - again, found: found - again };
  });
  const missing = sumOf(sizes, (size) => size.missing);
  const found = sumOf(sizes, (size) => size.found);
  const lostBefore = leftOf(moves, lastIds, ({ lost = 0 }) => lost);
  // Missing pieces that a surplus of the product's variants explains, so they aren't lost. Negative: surplus pieces
  // that were never booked as lost.
  let others = missing > 0 ? missingAgain(missing, found) : Math.min(0, missing + lostBefore);
  return sizes.map((size) => {
    const other = Math.max(Math.min(0, size.missing), Math.min(others, Math.max(0, size.missing)));
    others -= other;
    return [size.id, roundQty(size.missing - other)];
  });
}

/**
 * Returns how many missing pieces are explained by an earlier surplus. If at least 90 % of the surplus is missing
 * again, it was a counting error, or its purchase was entered later. If less is missing, the pieces may have been
 * stolen, so none are explained.
 */
const missingAgain = (missing: number, found: number) =>
  found > 0 && missing >= 0.9 * found ? Math.min(missing, found) : 0;

/**
 * When a user enters a new stock by hand, returns how this corrects the recorded losses, as fields for the stock
 * movement. `difference`: new stock minus old stock.
 *
 * - More pieces: they were found again if at least as many were booked as lost. Otherwise they are new.
 * - Fewer pieces: the last count is corrected, as if it had found the new stock, and the missing pieces are lost.
 * - Fewer pieces after a delivery: the delivery is corrected and nothing is lost, unless the last count had added
 *   exactly as many pieces as are removed now.
 */
export function lossCorrectionFields(
  db: Db,
  { id: productId, companyId }: StoredProduct,
  variantId: string | null,
  difference: number,
): Partial<Pick<StoredMovement, 'lost' | 'inventoryCountId'>> {
  const quantity = roundQty(difference);
  const type = [...ofCounts, 'loss', 'entry', 'purchase'] as const;
  const moves = movements.find(db, { productId, variantId, type });
  const isDelivery = (move: StoredMovement) =>
    move.type !== 'inventory' && move.quantity > 0 && !move.lost;
  const cameAt = moves.findLast(isDelivery)?.createdAt ?? '';
  if (quantity > 0) {
    const losses = moves.filter(({ lost }) => lost);
    const last = losses.slice(losses.findLastIndex((loss) => loss.type !== 'adjustment'));
    const sinceThen = losses.filter(({ createdAt }) => createdAt > cameAt);
    const wrong = [last, sinceThen].find((some) => quantity <= lostWith(some));
    if (!wrong) return {};
    const ofCount = wrong.findLast(({ inventoryCountId }) => inventoryCountId);
    return { lost: -quantity, inventoryCountId: ofCount?.inventoryCountId ?? null };
  }

  const counted = { ...appliedLinesCondition(db, { companyId }), productId, variantId };
  const [last, before] = countLines.find(db, counted).reverse();
  const count = inventoryCounts.get(db, last?.countId);
  if (!count?.appliedAt) return {};
  const booked = moves.filter(({ inventoryCountId }) => inventoryCountId === count.id);
  const moved = roundQty(sumOf(booked, (move) => move.quantity));
  if (cameAt > count.appliedAt && moved !== -quantity) return {};
  const found = Math.max(0, moved + lostWith(booked));
  // The first count only records the stock, so correcting it is no loss.
  const lost = before ? Math.max(0, roundQty(-quantity - found)) : 0;
  return { lost, inventoryCountId: count.id };
}

const lostWith = (moves: readonly StoredMovement[]) =>
  roundQty(sumOf(moves, ({ lost = 0 }) => lost));

import { groupedBy, roundQty, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredProduct } from '../products/products.ts';
import { movements, type StoredMovement } from '../products/stock.ts';
import {
  countLines,
  differenceOf,
  goodsOf,
  inventoryCounts,
  type StoredCount,
  type StoredLine,
} from './counts.ts';

/**
 * How many pieces of each line are lost, or found again where it is below 0. What counts miss and what they find too
 * much is set off against each other: in each size with the two counts before, and then among all sizes of a product.
 * Lost is what is missing in the end.
 */
export function lossesOf(db: Db, count: StoredCount, lines: readonly StoredLine[]) {
  const before = countedLinesCondition(db, count);
  const wrong = lines.filter((line) => differenceOf(line) && typeof goodsOf(db, line) !== 'string');
  const products = [...groupedBy(wrong, ({ productId }) => productId)];
  return new Map(
    products.flatMap(([productId, sizes]) => {
      const moves = movements.find(db, { productId, type: ofCounts });
      return lossesOfProduct(sizes, countLines.find(db, { ...before, productId }), moves);
    }),
  );
}

/** Finds the lines that were counted before. What is missing of a product without any isn't lost. */
export function countedLinesCondition(db: Db, { companyId }: Pick<StoredCount, 'companyId'>) {
  const applied = inventoryCounts.find(db, { companyId, status: 'applied' });
  const standing = ['right', 'missing', 'surplus'] as const;
  return { countId: applied.map(({ id }) => id), standing };
}

const ofCounts = ['inventory', 'adjustment'] as const;

/** What a count has booked as lost of a product. */
export function lostIn(db: Db, productId: string, countId: string): number {
  const moves = movements.find(db, { productId, type: ofCounts });
  return leftOf(moves, [countId], ({ lost = 0 }) => lost);
}

/** What counts have left to be set off, one after another: what one finds, the next may miss again. */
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
  earlier: readonly StoredLine[],
  moves: readonly StoredMovement[],
): [lineId: string, lost: number][] {
  const lastIds = [...new Set(earlier.map(({ countId }) => countId))].slice(-2);
  const sizes = lines.map((line) => {
    const { id, variantId, countedQty } = line;
    const ofSize = earlier.filter((each) => each.variantId === variantId);
    const [first] = ofSize;
    // The first count writes down what there is. Only the next one can tell that it was wrong, where anything is left.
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
  // What is missing and not lost, or, below 0, what is over and was never lost.
  let others = missing > 0 ? missingAgain(missing, found) : Math.min(0, missing + lostBefore);
  return sizes.map((size) => {
    const other = Math.max(Math.min(0, size.missing), Math.min(others, Math.max(0, size.missing)));
    others -= other;
    return [size.id, roundQty(size.missing - other)];
  });
}

/** What was found hides no loss, unless nearly all of it is missing: its invoice was typed since, or it was a slip. */
const missingAgain = (missing: number, found: number) =>
  found > 0 && missing >= 0.9 * found ? Math.min(missing, found) : 0;

/**
 * Who types another balance puts the last count right, as if that had found so many: what is lost changes upwards and
 * downwards alike. More pieces than were lost are new ones. Fewer after goods came put their entry right, unless the
 * count had found just as many too much.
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

  const counted = { ...countedLinesCondition(db, { companyId }), productId, variantId };
  const [last, before] = countLines.find(db, counted).reverse();
  const count = inventoryCounts.get(db, last?.countId);
  if (!count?.appliedAt) return {};
  const booked = moves.filter(({ inventoryCountId }) => inventoryCountId === count.id);
  const moved = roundQty(sumOf(booked, (move) => move.quantity));
  if (cameAt > count.appliedAt && moved !== -quantity) return {};
  const found = Math.max(0, moved + lostWith(booked));
  // The first count writes down what there is.
  const lost = before ? Math.max(0, roundQty(-quantity - found)) : 0;
  return { lost, inventoryCountId: count.id };
}

const lostWith = (moves: readonly StoredMovement[]) =>
  roundQty(sumOf(moves, ({ lost = 0 }) => lost));

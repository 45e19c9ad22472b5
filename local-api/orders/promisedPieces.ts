import { groupedBy, isLent, type MissingPiece, roundQty, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { shelfKey, stockedItemsOf } from '../products/stockedItems.ts';
import { inProgress, isInProgress } from './orderFacts.ts';
import { takeFromStock } from './orderStock.ts';
import { orders } from './orders.ts';
import { remainingPieces } from './returns/returnedPieces.ts';
import type { StoredOrder, StoredOrderItem } from './StoredOrder.ts';

const keyOf = ({ productId, variantId }: StoredOrderItem) => shelfKey(productId ?? '', variantId);

/**
 * Returns orders in progress, or only those with one of the given products. Conditionals are left out, because the
 * customer already has their pieces.
 */
const ordersToFill = (db: Db, companyId: string, productIds?: readonly string[]) =>
  orders.find(db, {
    companyId,
    status: inProgress,
    isConditional: false,
    anyOf: productIds?.map((id) => ({ awaitedIds: { lists: id } })),
  });

/**
 * Tells whether the pieces of an order were deducted from the stock at an earlier time, but not packed yet. Returns and
 * exchanges of this order were then made later.
 */
export function wasToPack({ events }: StoredOrder, at: string): boolean {
  const step = events.findLast((event) => event.toStatus !== null && event.createdAt <= at);
  return step?.toStatus === 'confirmed' || step?.toStatus === 'in_progress';
}

/** Returns the orders that were in progress at an earlier time, with the status that they had. */
function ordersToFillAt(
  db: Db,
  companyId: string,
  at: string,
  productIds?: readonly string[],
): StoredOrder[] {
  const ended = { companyId, isConditional: false };
  return [
    ...ordersToFill(db, companyId, productIds),
    ...orders.find(db, { ...ended, status: 'completed', completedAt: { from: at } }),
    ...orders.find(db, { ...ended, status: 'canceled', canceledAt: { from: at } }),
  ].flatMap((order) => {
    const steps = order.events.filter(({ toStatus }) => toStatus !== null);
    const next = steps.findIndex(({ createdAt }) => createdAt > at);
    if (next === -1) return isInProgress(order) ? [order] : [];
    const status = steps[next - 1]?.toStatus;
    if (!status || !isInProgress({ status })) return [];
    return [{ ...order, status, hasTakenStock: status !== 'open' }];
  });
}

interface Promised {
  quantity: number;
  /** Part of `quantity` that was already deducted from the stock. */
  takenQty: number;
  /** Part of `takenQty` that isn't packed yet, so it is still on the shelf. */
  toPackQty: number;
}

/**
 * Returns the pieces that customers have ordered and not received, by `shelfKey`. If `productIds` is given, the figures
 * of all other products are incomplete. `at`: an earlier time whose figures are returned.
 */
export function promisedPieces(
  db: Db,
  companyId: string,
  productIds?: readonly string[],
  at?: string,
): ReadonlyMap<string, Promised> {
  const promised = new Map<string, Promised>();
  const toFill = at
    ? ordersToFillAt(db, companyId, at, productIds)
    : ordersToFill(db, companyId, productIds);
  for (const order of toFill) {
    for (const item of remainingPieces(order)) {
      const soFar = promised.get(keyOf(item)) ?? { quantity: 0, takenQty: 0, toPackQty: 0 };
      const takenQty = order.hasTakenStock ? item.quantity : 0;
      promised.set(keyOf(item), {
        quantity: roundQty(soFar.quantity + item.quantity),
        takenQty: roundQty(soFar.takenQty + takenQty),
        toPackQty: roundQty(soFar.toPackQty + (isPacked(order) ? 0 : takenQty)),
      });
    }
  }
  return promised;
}

const isPacked = ({ status }: StoredOrder) => status === 'ready' || status === 'shipped';

/**
 * Deducts the pieces of earlier orders from the stock of a product that gets stock control now. Pieces that were lent,
 * packed or shipped are left out, since they aren't part of the stock that is being entered.
 */
export function takePromised(db: Db, { id, companyId }: StoredProduct, createdAt: string) {
  const awaiting = { companyId, status: inProgress, awaitedIds: { lists: id } };
  for (const order of orders.find(db, awaiting)) {
    const isOffShelf = isLent(order) || isPacked(order);
    if (!order.hasTakenStock || isOffShelf) continue;
    const items = remainingPieces(order).filter(({ productId }) => productId === id);
    takeFromStock({ db }, { ...order, items }, { createdAt });
  }
}

/**
 * Returns a function that lists the pieces that an order needs and the stock lacks. If several orders need the same
 * pieces, they are missing from the order that was confirmed last.
 */
export function missingReader(db: Db, companyId: string): (order: StoredOrder) => MissingPiece[] {
  let taken: Map<string, { at: string; quantity: number }[]> | undefined;
  const takenAfter = (order: StoredOrder, key: string) => {
    taken ??= groupedBy(
      ordersToFill(db, companyId)
        .filter(({ hasTakenStock }) => hasTakenStock)
        .flatMap((each) =>
          remainingPieces(each).map((item) => ({
            key: keyOf(item),
            at: takenOnAt(each),
            quantity: item.quantity,
          })),
        ),
      (piece) => piece.key,
    );
    const later = (taken.get(key) ?? []).filter(({ at }) => at > takenOnAt(order));
    return sumOf(later, ({ quantity }) => quantity);
  };
  return (order) => {
    if (!isInProgress(order) || isPacked(order) || order.isConditional) return [];
    return [...groupedBy(remainingPieces(order), keyOf)].flatMap(([key, items]) => {
      const [first] = items;
      const product = products.get(db, first?.productId);
      const shelf =
        product &&
        stockedItemsOf(product).find(
          ({ variant }) => shelfKey(product.id, variant?.id ?? null) === key,
        );
      if (!first || !shelf?.manageStock) return [];
      const needed = sumOf(items, ({ quantity }) => quantity);
      const short = order.hasTakenStock
        ? shelf.stock < 0 && -shelf.stock - takenAfter(order, key)
        : needed - Math.max(0, shelf.stock);
      const quantity = roundQty(Math.min(needed, Number(short)));
      const { name, variantName, unit } = first;
      return quantity > 0 ? [{ name, variantName, unit, quantity }] : [];
    });
  };
}

const takenOnAt = ({ events, createdAt }: StoredOrder): string =>
  events.find(({ toStatus }) => toStatus !== null && toStatus !== 'open')?.createdAt ?? createdAt;

import { randomUUID } from 'node:crypto';
import { lineTotalCents, roundQty, type StockMovementKind, stockStatusOf } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { lowStockNotification } from '../notifications/newNotifications.ts';
import { notify, type Sender } from '../notifications/notify.ts';
import type { Outbox } from '../server/outbox.ts';
import { products, type StoredProduct } from './products.ts';
import { costCentsOf, type StockedItem, stockedItem } from './stockedItems.ts';

export interface StoredMovement {
  id: string;
  companyId: string;
  productId: string;
  variantId: string | null;
  /** Name of the variant at that time, since the variant may have been deleted. */
  variantName: string | null;
  type: StockMovementKind;
  /** Change of the stock. Negative: pieces were removed. */
  quantity: number;
  balanceAfter: number;
  reason: string | null;
  unitCostCents: number | null;
  /** Quantity that was lost with this movement, at `unitCostCents` each. Negative: lost pieces were found again. */
  lost?: number;
  userId: string | null;
  orderId: string | null;
  purchaseId: string | null;
  /** Id of the purchase's item. Absent in older movements. */
  purchaseItemId?: string | null;
  /** Stock count that made this correction, or whose result was corrected by hand. */
  inventoryCountId: string | null;
  createdAt: string;
}

export const movements = new Collection('stock_movements', {
  columns: (movement: StoredMovement) => {
    const { companyId, purchaseId, productId, variantId, type, createdAt, quantity } = movement;
    const { lost = 0, unitCostCents, inventoryCountId } = movement;
    const lostCents = lineTotalCents(lost, unitCostCents ?? 0);
    const columns = { companyId, purchaseId, productId, variantId, type, createdAt, quantity };
    return { ...columns, inventoryCountId, isLoss: lost !== 0, lostCents };
  },
  indexes: [
    ['productId', 'isLoss'],
    ['productId', 'variantId', 'type', 'inventoryCountId'],
    ['purchaseId'],
    ['companyId', 'createdAt', 'type', 'productId', 'variantId', 'quantity', 'lostCents'],
  ],
});

/**
 * Tells whether pieces that arrive are added to the product's stock. A new product that was neither sold nor moved has
 * no stock control yet, but its first delivery switches it on.
 */
export const countsArrivals = (db: Db, { id, manageStock, soldQty }: StoredProduct): boolean =>
  manageStock || (soldQty === 0 && movements.count(db, { productId: id }) === 0);

/** Tells whether the movement brought new pieces into the store, unlike a return or a correction. */
export const isDelivery = ({ type }: StoredMovement): boolean =>
  type === 'purchase' || type === 'entry';

interface Move {
  productId: string;
  variantId?: string | null;
  type: StockMovementKind;
  quantity: number;
  reason?: string | null;
  unitCostCents?: number | null;
  /**
   * Part of the quantity that counts as lost. Negative: lost pieces were found again. Ignored for the type `loss`,
   * where all pieces are lost.
   */
  lost?: number;
  userId?: string | null;
  orderId?: string | null;
  purchaseId?: string | null;
  purchaseItemId?: string | null;
  inventoryCountId?: string | null;
  createdAt?: string;
}

/**
 * Database whose stock is changed. Without an outbox, the team isn't notified of low stock. Any `Call` can be passed.
 */
export interface StockKeeper {
  db: Db;
  outbox?: Outbox;
}

/**
 * Changes the stock of a product or variant and records the movement. Every change of a stock goes through this function
 * or `moveStocks`, so that it always equals the sum of the movements.
 */
export const moveStock = (keeper: StockKeeper, move: Move): StoredMovement =>
  moveStocks(keeper, (moveOne) => moveOne(move));

/**
 * Calls `act` with a function that does the same as `moveStock`, but each product is saved only once, after all
 * movements. After a product's first movement, `act` must not change it in another way.
 */
export function moveStocks<Result>(
  { db, outbox }: StockKeeper,
  act: (moveOne: (move: Move) => StoredMovement) => Result,
): Result {
  const moved = new Map<string, StoredProduct>();
  const result = act(({ productId, ...move }) => {
    const product = moved.get(productId) ?? products.get(db, productId);
    if (!product) throw new Error('No such product to move');
    const variant = product.variants.find((each) => each.id === move.variantId) ?? null;
    if (move.variantId && !variant) throw new Error('No such variant to move');

    const quantity = roundQty(move.quantity);
    const item = stockedItem(product, variant);
    const balanceAfter = roundQty(item.stock + quantity);
    moved.set(product.id, {
      ...product,
      stock: roundQty(product.stock + quantity),
      variants: product.variants.map((each) =>
        each === variant ? { ...each, stock: balanceAfter } : each,
      ),
    });
    if (outbox) tellOfShortage({ db, outbox }, item, balanceAfter);
    const lost = move.type === 'loss' ? -quantity : (move.lost ?? 0);
    const isLoss = lost !== 0;
    return movements.put(db, {
      id: randomUUID(),
      companyId: product.companyId,
      productId: product.id,
      variantId: variant?.id ?? null,
      variantName: variant?.name ?? null,
      type: move.type,
      quantity,
      balanceAfter,
      reason: move.reason ?? null,
      unitCostCents: isLoss ? costCentsOf(item) : move.unitCostCents || null,
      ...(isLoss && { lost }),
      userId: move.userId ?? null,
      orderId: move.orderId ?? null,
      purchaseId: move.purchaseId ?? null,
      purchaseItemId: move.purchaseItemId ?? null,
      inventoryCountId: move.inventoryCountId ?? null,
      createdAt: move.createdAt ?? new Date().toISOString(),
    });
  });
  for (const product of moved.values()) products.put(db, product);
  return result;
}

/**
 * Updates the open pages when the stock falls to its minimum, and again when nothing is left. The team is notified only
 * of items with a minimum.
 */
function tellOfShortage(sender: Sender, item: StockedItem, stock: number) {
  const left = { ...item, stock };
  const status = stockStatusOf(left);
  const isShort = status === 'low' || status === 'out';
  if (stock >= item.stock || !isShort || status === stockStatusOf(item)) return;

  const { companyId } = item.product;
  sender.outbox.publish(companyId, 'stock.low', {});
  if (item.minStock) notify(sender, companyId, lowStockNotification(left));
}

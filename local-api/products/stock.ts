import { randomUUID } from 'node:crypto';
import {
  goodsName,
  lineTotalCents,
  roundQty,
  type StockMovementKind,
  stockStatusOf,
} from '@torvi/contracts';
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
  /** As it was called then: the variant itself may be gone. */
  variantName: string | null;
  type: StockMovementKind;
  /** Positive adds, negative removes. */
  quantity: number;
  balanceAfter: number;
  reason: string | null;
  unitCostCents: number | null;
  /** So many pieces were lost with it, at that cost. Below 0, as many were found again. */
  lost?: number;
  userId: string | null;
  /** The sale that took the pieces, or gave them back. */
  orderId: string | null;
  /** The purchase with which they came. */
  purchaseId: string | null;
  /** Its line. Movements that are older than this field have none. */
  purchaseItemId?: string | null;
  /** The count that set the balance right, or that was put right. */
  inventoryCountId: string | null;
  createdAt: string;
}

export const movements = new Collection('stock_movements', {
  columns: (movement: StoredMovement) => {
    const { companyId, purchaseId, productId, variantId, type, createdAt, quantity } = movement;
    const { lost = 0, unitCostCents } = movement;
    const lostCents = lineTotalCents(lost, unitCostCents ?? 0);
    const columns = { companyId, purchaseId, productId, variantId, type, createdAt, quantity };
    return { ...columns, isLoss: lost !== 0, lostCents };
  },
  indexes: [
    ['productId', 'isLoss'],
    ['productId', 'variantId', 'type'],
    ['purchaseId'],
    ['companyId', 'createdAt', 'type', 'productId', 'variantId', 'quantity', 'lostCents'],
  ],
});

/**
 * Whether what arrives of a product enters its balance. New products have none yet: one that was neither sold nor
 * moved begins it with its first receipt.
 */
export const countsArrivals = (db: Db, { id, manageStock, soldQty }: StoredProduct): boolean =>
  manageStock || (soldQty === 0 && movements.count(db, { productId: id }) === 0);

/** Whether goods came with it that the shop had not had. */
export const isDelivery = ({ type }: StoredMovement): boolean =>
  type === 'purchase' || type === 'entry';

interface Move {
  productId: string;
  variantId?: string | null;
  type: StockMovementKind;
  quantity: number;
  reason?: string | null;
  unitCostCents?: number | null;
  /** So many of them are lost, or found again where it is below 0. What is taken as a loss is one by itself. */
  lost?: number;
  userId?: string | null;
  orderId?: string | null;
  purchaseId?: string | null;
  purchaseItemId?: string | null;
  inventoryCountId?: string | null;
  createdAt?: string;
}

/** Every call is one. Without an outbox, nobody is told of what runs out. */
export interface StockKeeper {
  db: Db;
  outbox?: Outbox;
}

/** The only way to a new balance, so that every balance equals the sum of its movements. */
export function moveStock({ db, outbox }: StockKeeper, move: Move): StoredMovement {
  const product = products.get(db, move.productId);
  const variant = product?.variants.find((each) => each.id === move.variantId) ?? null;
  if (!product || (move.variantId && !variant)) throw new Error('No such stock to move');

  const quantity = roundQty(move.quantity);
  const item = stockedItem(product, variant);
  const balanceAfter = roundQty(item.stock + quantity);
  products.put(db, {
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
}

/** Tells the team once when a balance falls to its minimum, and once more when nothing is left. */
function tellOfShortage(sender: Sender, item: StockedItem, stock: number) {
  const status = stockStatusOf({ ...item, stock });
  const isShort = status === 'low' || status === 'out';
  if (stock >= item.stock || !isShort || status === stockStatusOf(item)) return;

  const { product, variant, minStock } = item;
  const name = goodsName({ name: product.name, variantName: variant?.name });
  sender.outbox.publish(product.companyId, 'stock.low', {});
  notify(sender, product.companyId, lowStockNotification({ ...product, name, stock, minStock }));
}

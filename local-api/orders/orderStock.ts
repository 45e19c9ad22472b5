import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { movements, moveStock, type StockKeeper, type StoredMovement } from '../products/stock.ts';
import type { StoredOrder, StoredOrderItem } from './StoredOrder.ts';
import { presentCost } from './selling/orderItem.ts';

export type Piece = Pick<StoredOrderItem, 'productId' | 'variantId' | 'quantity'>;

interface Occasion {
  type: 'sale' | 'sale_cancel' | 'return' | 'loss';
  orderId: string;
  userId: string | null;
  createdAt?: string;
}

/** The pieces of an order leave the shelf: as it is made, unless somebody takes it on later. */
export function takeFromStock(
  keeper: StockKeeper,
  { id: orderId, recordedById, sellerId, createdAt, items }: StoredOrder,
  later: Partial<Pick<Occasion, 'userId' | 'createdAt'>> = {},
): StoredMovement[] {
  const taken = items.map((item) => ({ ...item, quantity: -item.quantity }));
  const made = { userId: recordedById ?? sellerId, createdAt };
  return movePieces(keeper, taken, { type: 'sale', orderId, ...made, ...later });
}

/**
 * The lines of an order at what their goods cost now, since a quote may be older than the purchase that was made for
 * it. What the order has found on the shelf stays at what it cost then.
 */
export function atPresentCosts(db: Db, { id, createdAt, items }: StoredOrder): StoredOrderItem[] {
  return items.map((item) => {
    const { productId, variantId } = item;
    const product = products.get(db, productId);
    const variant = product?.variants.find((each) => each.id === variantId) ?? null;
    if (!productId || !product || (variantId && !variant)) return item;
    const taken = movements
      .find(db, { productId, variantId, type: 'sale', createdAt: { from: createdAt } })
      .find(({ orderId }) => orderId === id);
    if (taken && taken.balanceAfter >= 0) return item;
    return { ...item, ...presentCost(product, variant) };
  });
}

/** Moves what is counted; the rest has no balance. */
export function movePieces(
  keeper: StockKeeper,
  pieces: readonly Piece[],
  occasion: Occasion,
): StoredMovement[] {
  return pieces.flatMap(({ productId, variantId, quantity }) => {
    const product = products.get(keeper.db, productId);
    if (!product?.manageStock || !hasBalance(product, variantId)) return [];
    return [moveStock(keeper, { ...occasion, productId: product.id, variantId, quantity })];
  });
}

/** What comes back broken, or not at all, is nobody's purchase any more, but a loss of the shop. */
export function loseFromStock(
  { db }: StockKeeper,
  pieces: readonly Piece[],
  occasion: Occasion & { type: 'sale_cancel' | 'return' },
) {
  // The balance stays, so that there is nobody to tell.
  movePieces({ db }, pieces, occasion);
  const lost = pieces.map((piece) => ({ ...piece, quantity: -piece.quantity }));
  movePieces({ db }, lost, { ...occasion, type: 'loss' });
}

/** Whether pieces would go uncounted, though the shop counts their product. */
export function hasNoStockRecord(
  db: Db,
  { productId, variantId }: Omit<Piece, 'quantity'>,
): boolean {
  const product = products.get(db, productId);
  return product?.manageStock === true && !hasBalance(product, variantId);
}

/** A variant may be gone by the time its pieces are sold or given back, or there are variants now. */
function hasBalance({ variants }: StoredProduct, variantId: string | null): boolean {
  return variantId ? variants.some(({ id }) => id === variantId) : variants.length === 0;
}

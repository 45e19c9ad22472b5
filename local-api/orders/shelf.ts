import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { moveStock, type StockKeeper, type StoredMovement } from '../products/stock.ts';
import type { StoredOrder, StoredOrderItem } from './orders.ts';

export type Piece = Pick<StoredOrderItem, 'productId' | 'variantId' | 'quantity'>;

interface Occasion {
  type: 'sale' | 'sale_cancel' | 'return' | 'loss';
  orderId: string;
  userId: string | null;
  createdAt?: string;
}

/** The pieces of an order leave the shelf. */
export function takeFromStock(keeper: StockKeeper, order: StoredOrder): StoredMovement[] {
  const { id: orderId, recordedById, sellerId, createdAt } = order;
  const userId = recordedById ?? sellerId;
  const taken = order.items.map((item) => ({ ...item, quantity: -item.quantity }));
  return movePieces(keeper, taken, { type: 'sale', orderId, userId, createdAt });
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
export function lacksShelf(db: Db, { productId, variantId }: Omit<Piece, 'quantity'>): boolean {
  const product = products.get(db, productId);
  return product?.manageStock === true && !hasBalance(product, variantId);
}

/** A variant may be gone by the time its pieces are sold or given back, or there are variants now. */
function hasBalance({ variants }: StoredProduct, variantId: string | null): boolean {
  return variantId ? variants.some(({ id }) => id === variantId) : variants.length === 0;
}

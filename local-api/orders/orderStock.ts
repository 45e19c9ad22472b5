import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { movements, moveStocks, type StockKeeper, type StoredMovement } from '../products/stock.ts';
import type { StoredOrder, StoredOrderItem } from './StoredOrder.ts';
import { presentCostFields } from './selling/orderItem.ts';

export type Piece = Pick<StoredOrderItem, 'productId' | 'variantId' | 'quantity'>;

interface Occasion {
  type: 'sale' | 'sale_cancel' | 'return' | 'loss';
  orderId: string;
  userId: string | null;
  createdAt?: string;
}

/** Deducts an order's pieces from the stock. `later`: user and time of the deduction, if the order was made earlier. */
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
 * Returns the order's items with today's costs, since the store may have bought the goods after the order was made.
 * Items that were in stock when they were deducted keep their cost.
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
    return { ...item, ...presentCostFields(product, variant) };
  });
}

/** Books stock movements for pieces. Skips products without stock control and variants that no longer exist. */
export function movePieces(
  keeper: StockKeeper,
  pieces: readonly Piece[],
  occasion: Occasion,
): StoredMovement[] {
  return moveStocks(keeper, (moveOne) =>
    pieces.flatMap(({ productId, variantId, quantity }) => {
      const product = products.get(keeper.db, productId);
      if (!product?.manageStock || !hasBalance(product, variantId)) return [];
      return [moveOne({ ...occasion, productId: product.id, variantId, quantity })];
    }),
  );
}

/** Books the pieces of a return or cancellation as a loss, since they can't be sold again. The stock stays the same. */
export function writeOffReturnedPieces(
  { db }: StockKeeper,
  pieces: readonly Piece[],
  occasion: Occasion & { type: 'sale_cancel' | 'return' },
) {
  // Without the outbox, because the stock stays the same and nobody needs a notification.
  movePieces({ db }, pieces, occasion);
  const lost = pieces.map((piece) => ({ ...piece, quantity: -piece.quantity }));
  movePieces({ db }, lost, { ...occasion, type: 'loss' });
}

/**
 * Tells whether pieces can't be added to the stock because the product's variants have changed. False without stock
 * control.
 */
export function hasNoStockRecord(
  db: Db,
  { productId, variantId }: Omit<Piece, 'quantity'>,
): boolean {
  const product = products.get(db, productId);
  return product?.manageStock === true && !hasBalance(product, variantId);
}

/**
 * Tells whether the product still has a stock for these pieces. False: the variant was deleted, or the product had no
 * variants before and has some now.
 */
function hasBalance({ variants }: StoredProduct, variantId: string | null): boolean {
  return variantId ? variants.some(({ id }) => id === variantId) : variants.length === 0;
}

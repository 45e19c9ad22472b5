import { roundQty, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { orders } from '../orders/orders.ts';
import { promisedPieces, wasToPack } from '../orders/promisedPieces.ts';
import { movements } from '../products/stock.ts';
import { itemKey, type StockedItem } from '../products/stockedItems.ts';

/**
 * Function that returns how many pieces of a product or variant should be on the shelf. Ordered pieces that nobody has
 * packed yet are included.
 */
export type ShelfQtyReader = (item: StockedItem) => number;

/**
 * Highest number of products for which only the orders with these products are read. For more products, reading all
 * orders is as fast.
 */
const fewProducts = 20;

/**
 * Reads the open orders and returns a `ShelfQtyReader`. `lines`: the products that it will be asked for. Undefined: all
 * products of the store. `at`: an earlier time for which the quantities are returned. Undefined: now.
 */
export function shelfQtyReader(
  db: Db,
  companyId: string,
  lines?: readonly { productId: string }[],
  at?: string,
): ShelfQtyReader {
  const productIds = lines && [...new Set(lines.map(({ productId }) => productId))];
  const areFew = productIds && productIds.length <= fewProducts;
  const promised = promisedPieces(db, companyId, areFew ? productIds : undefined, at);
  return (item) => {
    const toPackQty = promised.get(itemKey(item))?.toPackQty ?? 0;
    return roundQty(item.stock - (at ? movedSince(db, item, at) : 0) + toPackQty);
  };
}

/** Returns how the stock has changed since then, without corrections: these move no pieces. */
function movedSince(db: Db, { product, variant }: StockedItem, at: string): number {
  const moves = movements.find(db, {
    productId: product.id,
    variantId: variant?.id ?? null,
    type: ['sale', 'sale_cancel', 'return', 'purchase', 'entry', 'exit', 'loss'],
    createdAt: { from: at },
  });
  return sumOf(moves, ({ type, orderId, quantity }) => {
    const order = type === 'return' || type === 'sale' ? orders.get(db, orderId) : undefined;
    // `promisedPieces` already leaves out what has come back since, and includes what the customer got for it.
    return order && wasToPack(order, at) ? 0 : quantity;
  });
}

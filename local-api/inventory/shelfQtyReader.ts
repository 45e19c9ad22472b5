import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { promisedPieces } from '../orders/promisedPieces.ts';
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
 * products of the store.
 */
export function shelfQtyReader(
  db: Db,
  companyId: string,
  lines?: readonly { productId: string }[],
): ShelfQtyReader {
  const productIds = lines && [...new Set(lines.map(({ productId }) => productId))];
  const areFew = productIds && productIds.length <= fewProducts;
  const promised = promisedPieces(db, companyId, areFew ? productIds : undefined);
  return (item) => roundQty(item.stock + (promised.get(itemKey(item))?.toPackQty ?? 0));
}

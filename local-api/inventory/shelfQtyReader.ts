import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { promisedPieces } from '../orders/promisedPieces.ts';
import { itemKey, type StockedItem } from '../products/stockedItems.ts';

/** Tells how many pieces whoever counts should find on the shelf. */
export type ShelfQtyReader = (item: StockedItem) => number;

/** Of more products, all orders are read as quickly as theirs. */
const fewProducts = 20;

/** `lines` are those that will be asked for, where they are not the whole shop. */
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

import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { promisedPieces } from '../orders/promisedPieces.ts';
import { itemKey, type StockedItem } from '../products/stockedItems.ts';

/** Tells how many pieces whoever counts should find on the shelf. */
export type ShelfReader = (item: StockedItem) => number;

export function shelfReader(db: Db, companyId: string): ShelfReader {
  const promised = promisedPieces(db, companyId);
  return (item) => roundQty(item.stock + (promised.get(itemKey(item))?.toPackQty ?? 0));
}

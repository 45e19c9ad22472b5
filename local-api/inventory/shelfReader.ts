import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { piecesToPack } from '../orders/promisedPieces.ts';
import { itemKey, type StockedItem } from '../products/stockedItems.ts';

/** Tells how many pieces whoever counts should find on the shelf. */
export type ShelfReader = (item: StockedItem) => number;

export function shelfReader(db: Db, companyId: string): ShelfReader {
  const toPack = piecesToPack(db, companyId);
  return (item) => roundQty(item.stock + (toPack.get(itemKey(item)) ?? 0));
}

/*
 * Passes the taken pieces through `soldItem`, without a price or notes of their own, and moves
 * them out of stock under the given order. The caller gets the finished items.
 */
import type { OutputOf, orderReturnSchema } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { companyOf } from '../../stores/stores.ts';
import { movePieces } from '../orderStock.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import { demandInStock } from '../selling/demandSellable.ts';
import { soldItem } from '../selling/soldItem.ts';

type Taken = OutputOf<typeof orderReturnSchema>['taken'];

/** Creates order items for the pieces that a customer takes in an exchange, and deducts them from the stock. */
export function handOver(call: Call, orderId: string, taken: Taken): StoredOrderItem[] {
  const { sales } = companyOf(currentStore(call)).settings;
  const items = taken.map((piece) =>
    soldItem(call, { ...piece, unitPriceCents: null, notes: null }, { sales, isPast: false }),
  );
  // Goods that leave carry a negative quantity, so 2 taken pieces move as -2. The copies keep
  // `items` positive for the caller.
  const leaving = items.map((item) => ({ ...item, quantity: -item.quantity }));
  const { userId } = call.member;
  const moved = movePieces(call, leaving, { type: 'sale', orderId, userId });
  // Runs after the move, since it reads the balance that each movement left.
  if (!sales.allowNegativeStock) demandInStock(call.db, moved);
  return items;
}

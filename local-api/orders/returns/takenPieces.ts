import {
  inWholes,
  lineTotalCents,
  type OutputOf,
  type orderReturnSchema,
  roundHalfUp,
  sumOf,
} from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { openStore } from '../../stores/openStore.ts';
import { companyOf } from '../../stores/stores.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import { demandInStock } from '../selling/demandSellable.ts';
import { soldItem } from '../selling/soldItem.ts';
import { movePieces } from '../shelf.ts';

type Taken = OutputOf<typeof orderReturnSchema>['taken'];

/** What the customer takes for the pieces that she brought back leaves the shelf. */
export function handOver(
  call: Call,
  orderId: string,
  returned: readonly StoredOrderItem[],
  taken: Taken,
): StoredOrderItem[] {
  const { sales } = companyOf(openStore(call)).settings;
  const items = taken.map((piece) =>
    soldItem(call, { ...piece, unitPriceCents: null, notes: null }, { sales, isPast: false }),
  );
  const leaving = items.map((item) => ({ ...item, quantity: -item.quantity }));
  const { userId } = call.member;
  const moved = movePieces(call, leaving, { type: 'sale', orderId, userId });
  if (!sales.allowNegativeStock) demandInStock(call.db, moved);
  return pricedAs(returned, items);
}

/** A swap changes nothing of what the sale came to: the new lines cost together what the old ones did. */
function pricedAs(
  returned: readonly StoredOrderItem[],
  items: readonly StoredOrderItem[],
): StoredOrderItem[] {
  const centsOf = (item: StoredOrderItem) => lineTotalCents(item.quantity, item.unitPriceCents);
  const worthCents = sumOf(returned, centsOf);
  const couponCents = sumOf(returned, (item) => centsOf(item) * (item.couponShare ?? 0));
  const hasShares = returned.some(({ couponShare }) => couponShare !== undefined);
  // What was typed in has no price of its own.
  const parts = inWholes(
    worthCents,
    items.map(({ totalCents }) => Math.max(1, totalCents)),
  );
  return items.map((item, index) => {
    const totalCents = parts[index] ?? 0;
    const unitPriceCents = roundHalfUp(totalCents / item.quantity);
    return {
      ...item,
      totalCents,
      unitPriceCents,
      listPriceCents: unitPriceCents,
      ...(hasShares && { couponShare: worthCents > 0 ? couponCents / worthCents : 0 }),
    };
  });
}

import { roundHalfUp } from '../format/numbers.ts';
import { roundQty } from '../format/quantities.ts';
import { sumOf } from '../lists/sumOf.ts';
import { lineTotalCents } from '../sales/totals.ts';
import type { OrderItem } from './order.ts';

type ReturnedPieces = Pick<
  OrderItem,
  'productId' | 'presentPriceCents' | 'quantity' | 'unitPriceCents' | 'totalCents'
>;

interface TakenPieces {
  productId: string | null;
  /** What one costs today. None of goods that the shop has not registered. */
  priceCents: number | null;
  quantity: number;
}

interface SwappedPieces<Returned, Taken> {
  taken: Taken;
  quantity: number;
  cents: number;
  /** What came back for them, where it is the same article. */
  returned?: Returned;
}

/**
 * What the pieces that a customer takes in a swap count for, and what is left of those that she brought back. As many as
 * came back of the same article cost what they were sold for, whatever the price is today: she only changes the size. A
 * size with a price of its own is another article. `differenceCents` is how much more, or less, the taken pieces cost
 * than the returned ones; 0 if a price is unknown.
 */
export function swappedPieces<Returned extends ReturnedPieces, Taken extends TakenPieces>(
  returned: readonly Returned[],
  taken: readonly Taken[],
) {
  const left = returned.map((piece) => ({ ...piece }));
  const pieces = taken.flatMap((each) => {
    const parts: SwappedPieces<Returned, Taken>[] = [];
    let open = each.quantity;
    for (const same of left) {
      const isSame =
        each.productId === same.productId && each.priceCents === same.presentPriceCents;
      const quantity = isSame ? Math.min(open, same.quantity) : 0;
      if (quantity === 0) continue;
      const cents = roundHalfUp((same.totalCents * quantity) / same.quantity);
      same.quantity = roundQty(same.quantity - quantity);
      same.totalCents -= cents;
      open = roundQty(open - quantity);
      parts.push({ taken: each, quantity, cents, returned: same });
    }
    if (open === 0) return parts;
    const cents = lineTotalCents(open, each.priceCents ?? 0);
    return [...parts, { taken: each, quantity: open, cents }];
  });
  const isPriced = taken.every(({ priceCents }) => priceCents !== null);
  const differenceCents = isPriced
    ? sumOf(pieces, ({ cents }) => cents) - sumOf(returned, ({ totalCents }) => totalCents)
    : 0;
  return { pieces, left, differenceCents };
}

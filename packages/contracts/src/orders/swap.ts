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
  /** Unit price today. Null: the item isn't a registered product. */
  priceCents: number | null;
  quantity: number;
}

interface SwappedPieces<Returned, Taken> {
  taken: Taken;
  quantity: number;
  cents: number;
  /** Returned item for which these pieces are exchanged at the same price. Absent: the pieces cost today's price. */
  returned?: Returned;
}

/**
 * Calculates the value of the pieces that a customer takes in an exchange. If a returned piece of the same product has
 * the same price today, for example another size, the new piece costs what the customer paid for the returned one. All
 * other pieces cost today's price.
 *
 * `left` holds the returned pieces that weren't matched. `differenceCents` is the value of the taken pieces minus that
 * of the returned ones, or 0 if a price is unknown.
 */
export function computeSwapPrices<Returned extends ReturnedPieces, Taken extends TakenPieces>(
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

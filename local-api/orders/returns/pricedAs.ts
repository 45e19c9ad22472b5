import { randomUUID } from 'node:crypto';
import {
  groupedBy,
  inWholes,
  isFractionalUnit,
  lineTotalCents,
  roundHalfUp,
  roundQty,
  sumOf,
  swappedPieces,
} from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import { presentPriceCents } from '../selling/orderItem.ts';

/**
 * A swap changes nothing of what the sale came to: the new lines cost together what the old ones did. What is only
 * swapped for another size keeps its price, and the others share the rest.
 */
export function pricedAs(
  db: Db,
  returned: readonly StoredOrderItem[],
  items: readonly StoredOrderItem[],
): StoredOrderItem[] {
  const { pieces, left } = swappedPieces(
    returned.map((piece) => ({ ...piece, presentPriceCents: presentPriceCents(db, piece) })),
    items.map((item) => ({ ...item, item, priceCents: item.unitPriceCents })),
  );
  const restCents = sumOf(left, ({ totalCents }) => totalCents);
  const restCouponCents = sumOf(left, (piece) => piece.totalCents * (piece.couponShare ?? 0));
  const restCouponShare = restCents > 0 ? restCouponCents / restCents : 0;
  // Where nothing else goes, what she only changes bears the rest.
  const hasOthers = pieces.some((piece) => !piece.returned);
  const shares = inWholes(
    restCents,
    // What was typed in has no price of its own.
    pieces.map((piece) => (piece.returned && hasOthers ? 0 : Math.max(1, piece.cents))),
  );
  const hasCoupon = returned.some(({ couponShare }) => couponShare !== undefined);

  const lines = pieces.map(({ taken: { item }, quantity, cents, returned: same }, index) => {
    const keptCents = same ? cents : 0;
    const shareCents = shares[index] ?? 0;
    const totalCents = keptCents + shareCents;
    const couponCents = keptCents * (same?.couponShare ?? 0) + shareCents * restCouponShare;
    return {
      ...item,
      quantity,
      totalCents,
      unitPriceCents: same?.unitPriceCents ?? item.unitPriceCents,
      listPriceCents: same?.listPriceCents ?? item.unitPriceCents,
      ...(hasCoupon && { couponShare: totalCents > 0 ? couponCents / totalCents : 0 }),
    };
  });
  return [...groupedBy(lines, ({ id }) => id).values()].flatMap((parts) => {
    const [line] = parts;
    return line && isFractionalUnit(line.unit)
      ? inOneLine(parts, line)
      : parts.flatMap(inWholeCents);
  });
}

/** Nobody has cut a weight or a length in two, however its price comes out. */
function inOneLine(parts: readonly StoredOrderItem[], line: StoredOrderItem): StoredOrderItem {
  const quantity = roundQty(sumOf(parts, (part) => part.quantity));
  const totalCents = sumOf(parts, (part) => part.totalCents);
  const couponCents = sumOf(parts, (part) => part.totalCents * (part.couponShare ?? 0));
  const isEven = lineTotalCents(quantity, line.unitPriceCents) === totalCents;
  const unitCents = roundHalfUp(totalCents / quantity);
  return {
    ...line,
    id: randomUUID(),
    quantity,
    totalCents,
    ...(!isEven && { unitPriceCents: unitCents, listPriceCents: unitCents }),
    ...(line.couponShare !== undefined && {
      couponShare: totalCents > 0 ? couponCents / totalCents : 0,
    }),
  };
}

/** Each line is its quantity times its price, to the cent: where that doesn't come out even, some pieces cost one more. */
function inWholeCents(line: StoredOrderItem): StoredOrderItem[] {
  const { quantity, totalCents } = line;
  if (lineTotalCents(quantity, line.unitPriceCents) === totalCents) {
    return [{ ...line, id: randomUUID() }];
  }
  const unitCents = roundHalfUp(totalCents / quantity);
  const oddCents = totalCents - lineTotalCents(quantity, unitCents);
  const oddQty = Math.abs(oddCents);
  return [
    { quantity: roundQty(quantity - oddQty), unitPriceCents: unitCents },
    { quantity: oddQty, unitPriceCents: unitCents + Math.sign(oddCents) },
  ]
    .filter((part) => part.quantity > 0)
    .map((part) => ({
      ...line,
      ...part,
      id: randomUUID(),
      listPriceCents: part.unitPriceCents,
      totalCents: lineTotalCents(part.quantity, part.unitPriceCents),
    }));
}

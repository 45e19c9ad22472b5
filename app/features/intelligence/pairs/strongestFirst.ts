import { type ProductPair, pairDirection } from '@torvi/contracts';

/** The pairs by how surely one product brings the other. */
export const strongestFirst = (pairs: readonly ProductPair[]) =>
  pairs.toSorted(
    (a, b) =>
      pairDirection(b).confidence - pairDirection(a).confidence ||
      b.lift - a.lift ||
      b.orders - a.orders,
  );

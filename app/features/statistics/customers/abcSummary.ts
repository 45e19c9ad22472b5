import { type AbcClass, abcClasses, type CustomersAbcReport, sumOf } from '@torvi/contracts';

export interface AbcClassShare {
  abcClass: AbcClass;
  customers: number;
  /** Of all customers who bought. */
  customersPercent: number;
  /** Of all they bought. */
  sharePercent: number;
}

/** How many customers each class has, and how much of the total they make. */
export function abcSummary({ items, summary }: CustomersAbcReport): AbcClassShare[] {
  const listed = (abcClass: AbcClass) => items.filter((item) => item.abcClass === abcClass);
  const countOf = (abcClass: AbcClass) =>
    Math.max(listed(abcClass).length, summary?.[abcClass] ?? 0);

  /** Only the best customers are listed. A class that goes on after them reaches up to its own limit. */
  const shareOf = (abcClass: AbcClass, upToItsLimit: number) =>
    listed(abcClass).length < countOf(abcClass)
      ? upToItsLimit
      : sumOf(listed(abcClass), ({ sharePercent }) => sharePercent);
  const shareA = shareOf('A', 80);
  const shareB = shareOf('B', Math.max(0, 95 - shareA));
  const shares = { A: shareA, B: shareB, C: Math.max(0, 100 - shareA - shareB) };

  const total = sumOf(abcClasses, countOf);
  return abcClasses.map((abcClass) => ({
    abcClass,
    customers: countOf(abcClass),
    customersPercent: total > 0 ? (countOf(abcClass) / total) * 100 : 0,
    sharePercent: total > 0 ? shares[abcClass] : 0,
  }));
}

import { type AbcClass, abcClasses, type CustomersAbcReport, sumOf } from '@torvi/contracts';

export interface AbcClassShare {
  abcClass: AbcClass;
  customers: number;
  /** Percentage of the customers who belong to this class. Customers without orders aren't counted. */
  customersPercent: number;
  /** Percentage of the revenue, or of the orders, that comes from this class. */
  sharePercent: number;
}

/** Returns each class's number of customers and share of the sales. */
export function abcSummary({ items, summary }: CustomersAbcReport): AbcClassShare[] {
  const listed = (abcClass: AbcClass) => items.filter((item) => item.abcClass === abcClass);
  const countOf = (abcClass: AbcClass) =>
    Math.max(listed(abcClass).length, summary?.[abcClass] ?? 0);

  /**
   * Returns a class's share of the sales. If the report doesn't list all customers of the class, the highest share that
   * the class can have is used instead.
   */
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

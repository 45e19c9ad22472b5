/*
 * Ranks customers, sellers and products by what they contributed to a period, and gives each its
 * share of the whole. Customers arrive as finished sums, sellers are summed by the database, and
 * products are added up line by line from a stream of orders. The whole is taken before a class
 * filter or limit applies, so the shares of a shortened list may add up to less than 100.
 */
import {
  type AbcClass,
  type CustomersAbcReport,
  type customersReportQuerySchema,
  groupedBy,
  type OutputOf,
  type ProductsReport,
  percentOf,
  roundQty,
  roundToDecimals,
  type SellersReport,
  sumOf,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { knownProfitOf } from './profit.ts';
import { salesWithAvgTicket } from './salesReport.ts';
import {
  lacksCost,
  type SalesCondition,
  type SalesSum,
  type SoldLine,
  type SoldOrder,
  soldOrders,
  withoutCostCentsOf,
} from './soldOrders.ts';

/**
 * Returns 0 for an empty whole instead of dividing by zero. A part of 1 in a whole of 3 gives
 * 33.33.
 */
export const sharePercentOf = (part: number, whole: number) =>
  whole > 0 ? roundToDecimals((part * 100) / whole, 2) : 0;

/**
 * Returns the class of an ABC analysis: A for the first 80 % of a total, B up to 95 %, and C for the rest. `before` is
 * the sum of all higher-ranked values.
 */
function classAt(before: number, whole: number): AbcClass {
  // Looks at the sum before an entry, so the one that crosses a limit still belongs to the higher
  // class. With a whole of 1,000, an entry starting at 790 is A, at 800 B and at 950 C. If the
  // whole is 0, everything is C.
  if (before < whole * 0.8) return 'A';
  return before < whole * 0.95 ? 'B' : 'C';
}

interface Buyer {
  name: string;
  phone: string | null;
}

interface BoughtBy extends SalesSum {
  customerId: string | null;
}

/** Ranks the customers by revenue or number of orders. Sales without a customer are left out. */
export function customersAbc(
  sales: readonly BoughtBy[],
  {
    metric,
    abcClass: wanted,
    limit,
  }: Pick<OutputOf<typeof customersReportQuerySchema>, 'metric' | 'abcClass' | 'limit'>,
  buyerOf: (id: string) => Buyer,
): CustomersAbcReport {
  const ranked = sales
    .flatMap(({ customerId, revenueCents, salesCount: ordersCount }) => {
      // A customer can have revenue without an order, for example a delivery fee that remains
      // after a full return. Such rows count neither in the ranking nor in the whole.
      if (customerId === null || ordersCount === 0) return [];
      const value = metric === 'revenue' ? revenueCents : ordersCount;
      return [{ customerId, revenueCents, ordersCount, value }];
    })
    .sort((a, b) => b.value - a.value || b.revenueCents - a.revenueCents);
  // Adds up ranked customers alone, so the cumulative share of the last one reaches 100 unless the
  // whole is 0.
  const whole = sumOf(ranked, ({ value }) => value);

  const summary = { A: 0, B: 0, C: 0 };
  let before = 0;
  // Depends on the sorted order and on the order of its steps: the class needs the sum without
  // this customer, the cumulative share the sum with it.
  const classed = ranked.map(({ value, ...customer }) => {
    const abcClass = classAt(before, whole);
    summary[abcClass] += 1;
    before += value;
    return {
      ...customer,
      abcClass,
      sharePercent: sharePercentOf(value, whole),
      cumulativePercent: sharePercentOf(before, whole),
    };
  });
  // Filters before limiting, so a request for class C finds its customers even if they rank far
  // below the limit. Names are looked up last, for the remaining rows. The summary still counts
  // all classes.
  return {
    items: classed
      .filter(({ abcClass }) => !wanted || abcClass === wanted)
      .slice(0, limit)
      .map((customer) => ({ ...customer, ...buyerOf(customer.customerId) })),
    summary,
  };
}

export function sellersReport(
  db: Db,
  sold: SalesCondition,
  commissionOf: (sellerId: string | null) => number,
): SellersReport {
  // Grouping by name as well keeps the names of sales without a seller id apart. A seller whose
  // name has changed therefore has several rows, which are merged below.
  const sums = soldOrders.groups(db, sold, {
    by: ['sellerId', 'sellerName'],
    sum: ['salesCount', 'revenueCents'],
  });
  const whole = sumOf(sums, ({ revenueCents }) => revenueCents);
  // The prefix keeps a name from being taken for a seller id.
  const items = [
    ...groupedBy(sums, ({ sellerId, sellerName }) => sellerId ?? `sem ${sellerName}`).values(),
  ].map((own) => {
    const { sellerId = null, sellerName = null } = own[0] ?? {};
    // The average is worked out from the merged sums, because averages of single rows can't simply
    // be added.
    const figures = salesWithAvgTicket({
      revenueCents: sumOf(own, ({ revenueCents }) => revenueCents),
      salesCount: sumOf(own, ({ salesCount }) => salesCount),
    });
    // Sellers whose name has changed are listed under the latest one.
    const latest =
      own.length > 1 && soldOrders.first(db, [sold, { sellerId }], { order: '-soldAt' });
    // `latest` is false for a seller with one name, which saves a query. The row's own name is
    // used then.
    return {
      sellerId,
      name: (latest ? latest.sellerName : sellerName) ?? 'Sem vendedor',
      ...figures,
      commissionCents: percentOf(figures.revenueCents, commissionOf(sellerId)),
      sharePercent: sharePercentOf(figures.revenueCents, whole),
    };
  });
  return { items: items.sort((a, b) => b.revenueCents - a.revenueCents) };
}

/**
 * Spread over the first line of a product, these zeros replace its amounts but keep its name, unit
 * and ids. Each product gets its own copy to add to.
 */
const nothing = {
  quantity: 0,
  revenueCents: 0,
  costCents: 0,
  withoutCostCents: 0,
  withoutCostQty: 0,
};

/** Adds up the sales of each product. Items typed in at the counter have no product, and are grouped by their name. */
export function productsReport(
  sales: Iterable<SoldOrder>,
  { sort, limit }: { sort: 'revenue' | 'quantity'; limit: number },
  showsCosts: boolean,
): ProductsReport {
  const sold = new Map<string, SoldLine & typeof nothing>();
  for (const line of linesOf(sales)) {
    const key = line.productId ?? `avulso ${line.name}`;
    const product = sold.get(key) ?? { ...line, ...nothing };
    // Changes the object instead of copying it, because a year may have tens of thousands of lines.
    product.quantity += line.quantity;
    product.revenueCents += line.revenueCents;
    product.costCents += line.costCents;
    product.withoutCostCents += withoutCostCentsOf(line);
    // Adds the same quantities in the same order as `quantity`. If every line lacks a cost, both
    // sums are exactly equal, even with fractions, and `knownProfitOf` relies on that to return
    // null.
    if (lacksCost(line)) product.withoutCostQty += line.quantity;
    // The last line wins, so sales have to arrive in order of `soldAt` for the latest name to be
    // shown.
    product.name = line.name;
    sold.set(key, product);
  }
  const items = [...sold.values()].map((product) => ({
    productId: product.productId,
    name: product.name,
    quantity: roundQty(product.quantity),
    unit: product.unit,
    revenueCents: product.revenueCents,
    profitCents: showsCosts ? knownProfitOf({ ...product, itemsSold: product.quantity }) : null,
  }));
  // The same figure decides the order and the share, so a ranking by quantity also shows shares of
  // the quantity.
  const figure = sort === 'revenue' ? 'revenueCents' : 'quantity';
  const whole = sumOf(items, (item) => item[figure]);
  return {
    items: items
      .sort((a, b) => b[figure] - a[figure] || b.revenueCents - a.revenueCents)
      .slice(0, limit)
      .map((item) => ({ ...item, sharePercent: sharePercentOf(item[figure], whole) })),
  };
}

/**
 * Yields the lines one at a time, so a long period needn't be held in memory as one list.
 */
function* linesOf(sales: Iterable<SoldOrder>): Generator<SoldLine> {
  for (const { lines } of sales) yield* lines;
}

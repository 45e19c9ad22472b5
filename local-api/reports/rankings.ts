import {
  type AbcClass,
  type CustomersAbcReport,
  groupedBy,
  type ProductsReport,
  percentOf,
  roundQty,
  roundToDecimals,
  type SellersReport,
  sumOf,
} from '@torvi/contracts';
import { daySales } from './salesReport.ts';
import type { SoldLine, SoldOrder } from './soldOrders.ts';

export const shareOf = (part: number, whole: number) =>
  whole > 0 ? roundToDecimals((part * 100) / whole, 2) : 0;

/** Who makes the first 80 % of a total is in A, who follows up to 95 % in B. */
function classAt(before: number, whole: number): AbcClass {
  if (before < whole * 0.8) return 'A';
  return before < whole * 0.95 ? 'B' : 'C';
}

interface Buyer {
  name: string;
  phone: string | null;
}

/** The customers who bought, ranked. Sales without one are left out. */
export function customersAbc(
  sales: readonly SoldOrder[],
  metric: 'revenue' | 'orders',
  limit: number,
  buyerOf: (id: string) => Buyer,
): CustomersAbcReport {
  const named = sales.filter(({ customerId }) => customerId !== null);
  const ranked = [...groupedBy(named, ({ customerId }) => customerId ?? '')]
    .map(([customerId, own]) => {
      const { revenueCents, salesCount: ordersCount } = daySales(own);
      return {
        customerId,
        revenueCents,
        ordersCount,
        value: metric === 'revenue' ? revenueCents : ordersCount,
      };
    })
    .sort((a, b) => b.value - a.value || b.revenueCents - a.revenueCents);
  const whole = sumOf(ranked, ({ value }) => value);

  const summary = { A: 0, B: 0, C: 0 };
  let before = 0;
  const classed = ranked.map(({ value, ...customer }) => {
    const abcClass = classAt(before, whole);
    summary[abcClass] += 1;
    before += value;
    return {
      ...customer,
      abcClass,
      sharePercent: shareOf(value, whole),
      cumulativePercent: shareOf(before, whole),
    };
  });
  return {
    items: classed
      .slice(0, limit)
      .map((customer) => ({ ...customer, ...buyerOf(customer.customerId) })),
    summary,
  };
}

export function sellersReport(
  sales: readonly SoldOrder[],
  commissionOf: (sellerId: string | null) => number,
): SellersReport {
  const whole = sumOf(sales, ({ revenueCents }) => revenueCents);
  const items = [
    ...groupedBy(sales, ({ sellerId, sellerName }) => sellerId ?? `sem ${sellerName}`),
  ].map(([, own]) => {
    const { sellerId = null, sellerName = null } = own.at(-1) ?? {};
    const figures = daySales(own);
    return {
      sellerId,
      name: sellerName ?? 'Sem vendedor',
      ...figures,
      commissionCents: percentOf(figures.revenueCents, commissionOf(sellerId)),
      sharePercent: shareOf(figures.revenueCents, whole),
    };
  });
  return { items: items.sort((a, b) => b.revenueCents - a.revenueCents) };
}

/** What was typed in at the counter is told apart by its name. */
export function productsReport(
  sales: readonly SoldOrder[],
  { sort, limit }: { sort: 'revenue' | 'quantity'; limit: number },
  showsCosts: boolean,
): ProductsReport {
  const lines = sales.flatMap((sale) => sale.lines);
  const items = [...groupedBy(lines, ({ productId, name }) => productId ?? `avulso ${name}`)].map(
    ([, own]) => productOf(own, showsCosts),
  );
  const figure = sort === 'revenue' ? 'revenueCents' : 'quantity';
  const whole = sumOf(items, (item) => item[figure]);
  return {
    items: items
      .sort((a, b) => b[figure] - a[figure] || b.revenueCents - a.revenueCents)
      .slice(0, limit)
      .map((item) => ({ ...item, sharePercent: shareOf(item[figure], whole) })),
  };
}

function productOf(lines: readonly SoldLine[], showsCosts: boolean) {
  // Its latest name.
  const { productId = null, name = '' } = lines.at(-1) ?? {};
  const revenueCents = sumOf(lines, (line) => line.revenueCents);
  const costCents = sumOf(lines, (line) => line.costCents);
  return {
    productId,
    name,
    quantity: roundQty(sumOf(lines, ({ quantity }) => quantity)),
    revenueCents,
    profitCents: showsCosts ? revenueCents - costCents : null,
  };
}

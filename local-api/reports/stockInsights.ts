import {
  compareSizes,
  groupedBy,
  isSizeOption,
  normalizeSearch,
  type OutputOf,
  roundQty,
  type StockInsightsReport,
  type stockInsightsQuerySchema,
  sumOf,
} from '@torvi/contracts';
import { countableItems, retailValueCentsOf, type StockedItem } from '../products/stockedItems.ts';
import { daysWithoutSale, idleItems, idleTotals } from '../stock/idleStock.ts';
import {
  type CoveredItem,
  type CoveredShop,
  coveredItems,
  mostUrgentFirst,
} from '../stock/stockCoverage.ts';
import { sharePercentOf } from './rankings.ts';

/**
 * Compares the stock with the sales of the last days: what isn't selling, what to reorder, and how fast products sell.
 */
export function stockInsights(
  shop: CoveredShop,
  { limit, ...asked }: OutputOf<typeof stockInsightsQuerySchema>,
): StockInsightsReport {
  const { days } = asked;
  const stocked = countableItems(shop.db, shop.companyId);
  const lines = coveredItems(shop, stocked, asked);
  const restock = lines.filter(({ suggestedQty }) => suggestedQty > 0).sort(mostUrgentFirst);
  const turnover = lines
    .filter(({ soldQty, stock }) => soldQty > 0 || stock > 0)
    .sort((a, b) => b.soldQty - a.soldQty);
  return {
    days,
    ...stalledProducts(shop, stocked, days, limit),
    bySize: bySize(lines),
    restock: restock.slice(0, limit).map(({ item: { product, variant }, ...line }) => ({
      productId: product.id,
      variantId: variant?.id ?? null,
      name: product.name,
      variantName: variant?.name ?? null,
      unit: product.unit,
      soldQty: line.soldQty,
      dailyAvg: line.dailyAvg,
      stock: line.stock,
      suggestedQty: line.suggestedQty,
    })),
    restockCount: restock.length,
    turnover: turnover.slice(0, limit).map((line) => ({
      name: line.item.product.name,
      variantName: line.item.variant?.name ?? null,
      ...sellThrough([line]),
      daysOfStock: line.coverageDays === null ? null : Math.round(line.coverageDays),
    })),
    turnoverCount: turnover.length,
  };
}

function sellThrough(lines: readonly CoveredItem[]) {
  const soldQty = roundQty(sumOf(lines, (line) => line.soldQty));
  const stock = roundQty(sumOf(lines, (line) => line.stock));
  return { soldQty, stock, sellThroughPercent: sharePercentOf(soldQty, soldQty + stock) };
}

/** Returns products of which at least one variant is in stock and hasn't been sold for `days` days. */
function stalledProducts(
  shop: CoveredShop,
  stocked: readonly StockedItem[],
  days: number,
  limit: number,
): Pick<StockInsightsReport, 'stalled' | 'stalledTotals'> {
  const idle = idleItems(shop, stocked, days);
  const stalled = [...groupedBy(idle, ({ product }) => product).entries()]
    .map(([product, items]) => ({ product, items, valueCents: sumOf(items, retailValueCentsOf) }))
    .sort((a, b) => b.valueCents - a.valueCents);
  return {
    stalledTotals: { products: stalled.length, ...idleTotals(shop, idle) },
    stalled: stalled.slice(0, limit).map(({ product, items, valueCents }) => {
      const sold = items.flatMap((item) => daysWithoutSale(shop, item) ?? []);
      return {
        productId: product.id,
        name: product.name,
        variantNames:
          items.length < product.variants.length
            ? items.flatMap(({ variant }) => variant?.name ?? [])
            : [],
        daysWithoutSale: sold.length > 0 ? Math.min(...sold) : null,
        stock: roundQty(sumOf(items, ({ stock }) => stock)),
        unit: product.unit,
        stockValueCents: valueCents,
      };
    }),
  };
}

function bySize(lines: readonly CoveredItem[]): StockInsightsReport['bySize'] {
  const sized = lines.flatMap((line) => {
    const size = sizeOf(line.item);
    return size ? [{ ...line, size }] : [];
  });
  return [...groupedBy(sized, ({ size }) => normalizeSearch(size)).values()]
    .map((own) => ({ size: own[0]?.size ?? '', ...sellThrough(own) }))
    .sort((a, b) => compareSizes(a.size, b.size));
}

function sizeOf({ product, variant }: StockedItem): string | undefined {
  const option = product.options.find(({ name, values }) => isSizeOption(name, values));
  return option && variant?.options[option.name]?.trim();
}

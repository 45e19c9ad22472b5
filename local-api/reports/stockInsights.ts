import {
  addDays,
  daysBetween,
  groupedBy,
  isSizeOption,
  localDayKey,
  normalizeSearch,
  type OutputOf,
  placeOfSize,
  roundQty,
  type StockCoverageItem,
  type StockInsightsReport,
  startOfDayInZone,
  type stockInsightsQuerySchema,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import { costOf } from '../intelligence/idleStock.ts';
import { type CoveredShop, coverageOf, mostUrgentFirst } from '../intelligence/stockCoverage.ts';
import { movements } from '../products/stock.ts';
import {
  costCentsOf,
  countableItems,
  type StockedItem,
  valueCentsOf,
} from '../products/stockedItems.ts';
import { shareOf } from './rankings.ts';

/** What is suggested to be bought lasts so long. */
const restockDays = 30;

/** One thing on the shelf. Where more was sold than there was, none is left. */
interface Line extends StockCoverageItem {
  item: StockedItem;
}

/** The stock against the sales of the last days. */
export function stockInsights(
  shop: CoveredShop,
  { days, limit }: OutputOf<typeof stockInsightsQuerySchema>,
): StockInsightsReport {
  const stocked = countableItems(shop.db, shop.companyId);
  const asked = { days, leadTimeDays: 0, targetDays: restockDays };
  const lines = coverageOf(shop, stocked, asked).map((covered, index): Line => {
    const item = stocked[index] as StockedItem;
    return { ...covered, item, stock: Math.max(0, covered.stock) };
  });
  return {
    days,
    ...stalledProducts(shop, lines, days, limit),
    bySize: bySize(lines),
    restock: lines
      .filter(({ suggestedQty }) => suggestedQty > 0)
      .sort(mostUrgentFirst)
      .slice(0, limit)
      .map((line) => ({
        productId: line.productId,
        variantId: line.variantId,
        name: line.name,
        variantName: line.variantName,
        unit: line.unit,
        soldQty: line.soldQty,
        dailyAvg: line.dailyAvg,
        stock: line.stock,
        suggestedQty: line.suggestedQty,
      })),
    turnover: lines
      .filter(({ soldQty, stock }) => soldQty > 0 || stock > 0)
      .sort((a, b) => b.soldQty - a.soldQty)
      .slice(0, limit)
      .map((line) => ({
        name: line.name,
        variantName: line.variantName,
        ...sellThrough([line]),
        daysOfStock: line.coverageDays === null ? null : Math.round(line.coverageDays),
      })),
  };
}

function sellThrough(lines: readonly Line[]) {
  const soldQty = roundQty(sumOf(lines, (line) => line.soldQty));
  const stock = roundQty(sumOf(lines, (line) => line.stock));
  return { soldQty, stock, sellThroughPercent: shareOf(soldQty, soldQty + stock) };
}

/** A product lies still when none of its variants sold. */
function stalledProducts(
  { db, timezone, showsCosts }: CoveredShop,
  all: readonly Line[],
  days: number,
  limit: number,
): Pick<StockInsightsReport, 'stalled' | 'stalledTotals'> {
  const stalled = [...groupedBy(all, ({ productId }) => productId).values()]
    .filter((lines) => lines.every(({ soldQty }) => soldQty === 0))
    .map((lines) => lines.filter(({ stock }) => stock > 0))
    .filter((lines) => lines.length > 0)
    .map((lines) => ({ lines, valueCents: sumOf(lines, ({ item }) => valueCentsOf(item)) }))
    .sort((a, b) => b.valueCents - a.valueCents);
  const stockOf = (lines: readonly Line[]) => roundQty(sumOf(lines, ({ stock }) => stock));
  const pieces = stalled.flatMap(({ lines }) => lines);
  const knowsCosts = pieces.length === 0 || pieces.some(({ item }) => costCentsOf(item) !== null);

  const today = todayInZone(timezone);
  // Whatever was sold since then came back, or was a mistake.
  const before = new Date(startOfDayInZone(addDays(today, 1 - days), timezone)).toISOString();
  const daysWithoutSale = (productId: string) => {
    const asked = { productId, type: 'sale', createdAt: { before } } as const;
    const last = movements.first(db, asked, { order: '-createdAt' });
    return last ? daysBetween(localDayKey(last.createdAt, timezone), today) : null;
  };
  return {
    stalledTotals: {
      products: stalled.length,
      units: stockOf(pieces),
      valueCents: sumOf(stalled, ({ valueCents }) => valueCents),
      costCents: showsCosts && knowsCosts ? sumOf(pieces, ({ item }) => costOf(item)) : null,
    },
    stalled: stalled.slice(0, limit).flatMap(({ lines, valueCents }) =>
      lines.slice(0, 1).map(({ productId, name, unit }) => ({
        productId,
        name,
        daysWithoutSale: daysWithoutSale(productId),
        stock: stockOf(lines),
        unit,
        stockValueCents: valueCents,
      })),
    ),
  };
}

/** Sizes of clothes from the smallest, then those in numbers. */
function bySize(lines: readonly Line[]): StockInsightsReport['bySize'] {
  const sized = lines.flatMap((line) => {
    const size = sizeOf(line.item);
    return size ? [{ ...line, size }] : [];
  });
  const placeOf = (size: string) => {
    const place = placeOfSize(size);
    return place < 0 ? Number.MAX_SAFE_INTEGER : place;
  };
  return [...groupedBy(sized, ({ size }) => normalizeSearch(size)).values()]
    .map((own) => ({ size: own[0]?.size ?? '', ...sellThrough(own) }))
    .sort(
      (a, b) =>
        placeOf(a.size) - placeOf(b.size) ||
        a.size.localeCompare(b.size, 'pt-BR', { numeric: true }),
    );
}

function sizeOf({ product, variant }: StockedItem): string | undefined {
  const option = product.options.find(({ name, values }) => isSizeOption(name, values));
  return option && variant?.options[option.name]?.trim();
}

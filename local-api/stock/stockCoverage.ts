import {
  addDays,
  type CoverageStatus,
  coverageStatuses,
  daysBetween,
  expectedCostCents,
  groupedBy,
  isFractionalUnit,
  localDayKey,
  type OutputOf,
  roundQty,
  roundToDecimals,
  type StockCoverageItem,
  type StockCoverageReport,
  type stockCoverageQuerySchema,
  sumOf,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { thumbUrlOf } from '../media/media.ts';
import { promisedPieces } from '../orders/promisedPieces.ts';
import { movements, type StoredMovement } from '../products/stock.ts';
import {
  countableItems,
  itemKey,
  nameOf,
  type StockedItem,
  shelfKey,
} from '../products/stockedItems.ts';
import { onOrder } from '../purchases/onOrder.ts';
import { netSoldPieces } from '../reports/netSoldPieces.ts';
import type { StoreCall } from '../server/call.ts';
import { momentsOf } from '../server/lists.ts';
import { lastDays, type Span } from '../server/spanOf.ts';
import { currentStore } from '../stores/currentStore.ts';
import { idleStock } from './idleStock.ts';

/**
 * Minimum number of days for the daily average: an item that sold out on its first day isn't expected to sell as much
 * every day.
 */
const minDaysOnSale = 7;

type CoverageQuery = OutputOf<typeof stockCoverageQuerySchema>;

/** Data of a store from which its stock figures are calculated, and which costs the user may see. */
export interface CoveredShop {
  db: Db;
  companyId: string;
  timezone: string;
  /** Pieces that are ordered from suppliers and haven't arrived, by `shelfKey`. */
  onOrder: ReadonlyMap<string, number>;
  /** Pieces that customers have ordered and still wait for, by `shelfKey`. */
  promised: ReturnType<typeof promisedPieces>;
  showsCosts: boolean;
  /**
   * Whether the user may see what a single piece costs. Users who manage purchases may, since purchases show these
   * costs anyway.
   */
  showsUnitCosts: boolean;
}

export function coveredShop(call: StoreCall): CoveredShop {
  const { id: companyId, timezone } = currentStore(call);
  const showsCosts = call.can('products.view_cost');
  return {
    db: call.db,
    companyId,
    timezone,
    onOrder: onOrder(call.db, companyId),
    promised: promisedPieces(call.db, companyId),
    showsCosts,
    showsUnitCosts: showsCosts || call.can('purchases.manage'),
  };
}

/** A product or variant with the figures on how long its stock lasts. */
export interface CoveredItem
  extends Pick<
    StockCoverageItem,
    | 'status'
    | 'coverageDays'
    | 'stockoutDate'
    | 'soldQty'
    | 'dailyAvg'
    | 'stock'
    | 'onOrderQty'
    | 'suggestedQty'
  > {
  /** Pieces that customers have ordered and the store doesn't have. */
  missingQty: number;
  item: StockedItem;
}

/** Reports how many days the stock lasts if sales go on as in the last days, and what to buy. */
export function stockCoverage(shop: CoveredShop, query: CoverageQuery): StockCoverageReport {
  const stockedItems = countableItems(shop.db, shop.companyId);
  const relevantItems = coveredItems(shop, stockedItems, query)
    .filter(({ stock, soldQty, missingQty }) => stock > 0 || soldQty > 0 || missingQty > 0)
    .sort(mostUrgentFirst);
  const listedItems = relevantItems
    .filter(({ status }) => !query.status || status === query.status)
    .slice(0, query.limit);
  return {
    items: listedItems.map((each) => coverageItem(shop, each)),
    counts: countByStatus(relevantItems),
    suggestedCount: relevantItems.filter(({ suggestedQty }) => suggestedQty > 0).length,
    leadTimeDays: query.leadTimeDays,
    targetDays: query.targetDays,
    idle: idleStock(shop, stockedItems),
    generatedAt: new Date().toISOString(),
    source: 'live',
  };
}

function countByStatus(items: readonly CoveredItem[]): Record<CoverageStatus, number> {
  const countOf = (status: CoverageStatus) => items.filter((each) => each.status === status).length;
  const counts = coverageStatuses.map((status) => [status, countOf(status)]);
  return Object.fromEntries(counts);
}

/** Returns the figures of each item, in the order of `stockedItems`. */
export function coveredItems(
  shop: CoveredShop,
  stockedItems: readonly StockedItem[],
  query: Pick<CoverageQuery, 'days' | 'leadTimeDays' | 'targetDays'>,
): CoveredItem[] {
  const { timezone } = shop;
  const salesPeriod = lastDays(query.days, timezone);
  const soldPieces = netSoldPieces(shop, query.days);
  const movementsByItem = movementsIn(shop, salesPeriod);
  return stockedItems.map((item) => {
    const key = itemKey(item);
    const soldQty = soldPieces.get(key)?.quantity ?? 0;
    const itemMovements = movementsByItem.get(key) ?? [];
    const sales = { stock: item.stock, soldQty, unit: item.product.unit };
    const dailyAvg = dailyAvgOf(sales, itemMovements, salesPeriod, timezone);

    // The recorded stock is negative when more was sold than the store had.
    const stock = Math.max(0, item.stock);
    const coverageDays = dailyAvg > 0 ? roundToDecimals(stock / dailyAvg, 1) : null;
    const stockoutDate =
      coverageDays === null ? null : addDays(salesPeriod.to, Math.floor(coverageDays));

    const qtyAfterOrders = qtyLeftAfterOrders(shop, item);
    const missingQty = roundQty(Math.max(0, -qtyAfterOrders));
    const onOrderQty = shop.onOrder.get(key) ?? 0;
    const expectedSalesQty = dailyAvg * (query.leadTimeDays + query.targetDays);
    const suggestedQty = wholePiecesToBuy(expectedSalesQty - qtyAfterOrders - onOrderQty);
    return {
      item,
      status: missingQty > 0 ? 'ruptura' : statusOf(stock, coverageDays),
      coverageDays,
      stockoutDate,
      soldQty,
      dailyAvg,
      stock,
      onOrderQty,
      missingQty,
      suggestedQty,
    };
  });
}

/** Returns the stock movements of a period by `shelfKey`. Movements of one moment and type are added up. */
function movementsIn({ db, companyId, timezone }: CoveredShop, period: Span) {
  const movementSums = movements.groups(
    db,
    { companyId, createdAt: momentsOf(period, timezone) },
    { by: ['createdAt', 'type', 'productId', 'variantId'], sum: ['quantity'] },
  );
  return groupedBy(movementSums, ({ productId, variantId }) => shelfKey(productId, variantId));
}

/** Returns how many pieces are left once all customers have what they ordered. Negative: number of missing pieces. */
function qtyLeftAfterOrders({ promised }: CoveredShop, item: StockedItem): number {
  const promisedToCustomers = promised.get(itemKey(item));
  if (!promisedToCustomers) return Math.max(0, item.stock);
  // The pieces that orders have taken were already deducted from the recorded stock, so they are added back here.
  const { quantity: promisedQty, takenQty } = promisedToCustomers;
  const qtyBeforeOrders = Math.max(0, item.stock + takenQty);
  return qtyBeforeOrders - promisedQty;
}

/**
 * Returns the average quantity sold per day. Days without stock don't count, but sales are divided by at least 7 days.
 * A single sold piece is divided by the whole period, since it may have sold by chance.
 *
 * `stock`: at the end of the period. `periodMovements`: all stock movements of the period.
 */
export function dailyAvgOf(
  { stock, soldQty, unit }: Pick<StockCoverageItem, 'stock' | 'soldQty' | 'unit'>,
  periodMovements: readonly Movement[],
  period: Span,
  timezone: string,
): number {
  if (soldQty === 0) return 0;
  const daysOnSale = countDaysOnSale(stock, periodMovements, period, timezone);
  const isSinglePiece = soldQty <= 1 && !isFractionalUnit(unit);
  const minDays = isSinglePiece ? daysBetween(period.from, period.to) + 1 : minDaysOnSale;
  return roundToDecimals(soldQty / Math.max(minDays, daysOnSale), 4);
}

type Movement = Pick<StoredMovement, 'type' | 'quantity' | 'createdAt'>;

/**
 * Counts the days with something to sell. Starts with the last day, because only the stock at the end of the period is
 * known.
 */
function countDaysOnSale(
  stockAtEnd: number,
  periodMovements: readonly Movement[],
  { from, to }: Span,
  timezone: string,
): number {
  const movementsByDay = groupedBy(periodMovements, ({ createdAt }) =>
    localDayKey(createdAt, timezone),
  );
  const latestDayFirst = [...movementsByDay.keys()].sort().reverse();

  let daysOnSale = 0;
  let stock = stockAtEnd;
  let followingDay = addDays(to, 1);
  for (const day of latestDayFirst) {
    const daysWithoutMovements = daysBetween(day, followingDay) - 1;
    if (stock > 0) daysOnSale += daysWithoutMovements;

    const dayMovements = movementsByDay.get(day) ?? [];
    const stockBeforeDay = roundQty(stock - sumOf(dayMovements, ({ quantity }) => quantity));
    const hasArrivals = dayMovements.some(({ quantity }) => quantity > 0);
    // Stores may sell what they don't have, so a day with a sale counts even without stock.
    const hasSales = dayMovements.some(({ type }) => type === 'sale');
    if (stockBeforeDay > 0 || hasArrivals || hasSales) daysOnSale += 1;

    stock = stockBeforeDay;
    followingDay = day;
  }
  const daysBeforeMovements = daysBetween(from, followingDay);
  return stock > 0 ? daysOnSale + daysBeforeMovements : daysOnSale;
}

function coverageItem(
  { db, showsUnitCosts }: CoveredShop,
  { item, ...figures }: CoveredItem,
): StockCoverageItem {
  const { product, variant } = item;
  return {
    productId: product.id,
    variantId: variant?.id ?? null,
    name: product.name,
    variantName: variant?.name ?? null,
    label: nameOf(item),
    imageUrl: thumbUrlOf(db, product.mediaIds),
    sku: variant?.sku ?? product.code,
    unit: product.unit,
    ...figures,
    unitCostCents: showsUnitCosts ? expectedCostCents(product, variant) : null,
  };
}

/** Rounds up to whole pieces, after `roundQty` has removed errors of the calculation: 12.000000001 is 12, not 13. */
const wholePiecesToBuy = (missingQty: number) => Math.max(0, Math.ceil(roundQty(missingQty)));

/** Returns the status for a stock that lasts `coverageDays`. Null: the item doesn't sell. */
export function statusOf(stock: number, coverageDays: number | null): CoverageStatus {
  if (coverageDays === null) return 'excesso';
  if (stock <= 0) return 'ruptura';
  if (coverageDays <= 7) return 'critico';
  if (coverageDays <= 15) return 'atencao';
  return coverageDays <= 90 ? 'ok' : 'excesso';
}

type Urgency = Pick<
  StockCoverageItem,
  'status' | 'coverageDays' | 'soldQty' | 'missingQty' | 'stock'
>;

/** Tells whether customers wait for pieces that the store doesn't have. */
const isAwaited = ({ missingQty = 0 }: Urgency) => missingQty > 0;

/**
 * Sorts items: first those that customers wait for, then by status. Within a status, the item that runs out first comes
 * first. If two run out at the same time, the one that sells more comes first. Items in excess are sorted by stock, the
 * largest first.
 */
export function mostUrgentFirst(a: Urgency, b: Urgency): number {
  const byMissing = Number(isAwaited(b)) - Number(isAwaited(a));
  const byStatus = coverageStatuses.indexOf(a.status) - coverageStatuses.indexOf(b.status);
  const byExcessStock = a.status === 'excesso' ? b.stock - a.stock : 0;
  const byDaysLeft = (a.coverageDays ?? Number.MAX_VALUE) - (b.coverageDays ?? Number.MAX_VALUE);
  const bySales = b.soldQty - a.soldQty;
  return byMissing || byStatus || byExcessStock || byDaysLeft || bySales;
}

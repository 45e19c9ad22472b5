import {
  addDays,
  type CoverageStatus,
  coverageStatuses,
  daysBetween,
  expectedCostCents,
  groupedBy,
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

/** One good day is no pace: what has just arrived, or was gone at once, is taken to sell as much in a week. */
const fewestDays = 7;

type Asked = OutputOf<typeof stockCoverageQuerySchema>;

export interface CoveredShop {
  db: Db;
  companyId: string;
  timezone: string;
  /** Pieces that are ordered from suppliers and not yet here, by `shelfKey`. */
  onOrder: ReadonlyMap<string, number>;
  promised: ReturnType<typeof promisedPieces>;
  showsCosts: boolean;
  /** Of one piece: whoever buys for the shop sees them on the purchase anyway. */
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

/** How long one thing lasts, before it is written out for a list. */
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
  missingQty: number;
  item: StockedItem;
}

/** How long the stock lasts at the pace of the last days, and what should be bought again. */
export function stockCoverage(shop: CoveredShop, asked: Asked): StockCoverageReport {
  const stocked = countableItems(shop.db, shop.companyId);
  const covered = coveredItems(shop, stocked, asked)
    // Whatever nobody wants and nobody has says nothing.
    .filter(({ stock, soldQty, missingQty }) => stock > 0 || soldQty > 0 || missingQty > 0)
    .sort(mostUrgentFirst);
  const counts = Object.fromEntries(
    coverageStatuses.map((status) => [
      status,
      covered.filter((each) => each.status === status).length,
    ]),
  ) as Record<CoverageStatus, number>;
  return {
    items: covered
      .filter(({ status }) => !asked.status || status === asked.status)
      .slice(0, asked.limit)
      .map((each) => coverageItem(shop, each)),
    counts,
    suggestedCount: covered.filter(({ suggestedQty }) => suggestedQty > 0).length,
    leadTimeDays: asked.leadTimeDays,
    targetDays: asked.targetDays,
    idle: idleStock(shop, stocked),
    generatedAt: new Date().toISOString(),
    source: 'live',
  };
}

/** The coverage of each of these, in their order. */
export function coveredItems(
  shop: CoveredShop,
  stocked: readonly StockedItem[],
  asked: Pick<Asked, 'days' | 'leadTimeDays' | 'targetDays'>,
): CoveredItem[] {
  const { db, companyId, timezone, onOrder, promised } = shop;
  const span = lastDays(asked.days, timezone);
  const sold = netSoldPieces(shop, asked.days);
  const createdAt = momentsOf(span, timezone);
  const moved = groupedBy(
    movements.groups(
      db,
      { companyId, createdAt },
      { by: ['createdAt', 'type', 'productId', 'variantId'], sum: ['quantity'] },
    ),
    ({ productId, variantId }) => shelfKey(productId, variantId),
  );
  return stocked.map((item) => {
    const key = itemKey(item);
    const soldQty = sold.get(key)?.quantity ?? 0;
    const dailyAvg = dailyAvgOf({ ...item, soldQty }, moved.get(key) ?? [], span, timezone);
    // Where more was sold than there was, none is left.
    const stock = Math.max(0, item.stock);
    const onOrderQty = onOrder.get(key) ?? 0;
    const { quantity: promisedQty, takenQty } = promised.get(key) ?? { quantity: 0, takenQty: 0 };
    // Orders come first: what they leave can be sold, and what they lack is to be bought.
    const freeQty = Math.max(0, item.stock + takenQty) - promisedQty;
    const missingQty = roundQty(Math.max(0, -freeQty));
    const needed = dailyAvg * (asked.leadTimeDays + asked.targetDays);
    const coverageDays = dailyAvg > 0 ? roundToDecimals(stock / dailyAvg, 1) : null;
    return {
      item,
      status: missingQty > 0 ? 'ruptura' : statusOf(stock, coverageDays),
      coverageDays,
      stockoutDate: coverageDays === null ? null : addDays(span.to, Math.floor(coverageDays)),
      soldQty,
      dailyAvg,
      stock,
      onOrderQty,
      missingQty,
      suggestedQty: piecesToBuy(needed - freeQty - onOrderQty),
    };
  });
}

/** How many sell on a day on which there are some. Its stock is that of the evening of the last day. */
export function dailyAvgOf(
  { stock, soldQty }: Pick<CoveredItem, 'stock' | 'soldQty'>,
  moved: readonly Pick<StoredMovement, 'type' | 'quantity' | 'createdAt'>[],
  { from, to }: Span,
  timezone: string,
): number {
  if (soldQty === 0) return 0;

  const byDay = groupedBy(moved, ({ createdAt }) => localDayKey(createdAt, timezone));
  let balance = stock;
  let daysOnSale = 0;
  let after = addDays(to, 1);
  for (const day of [...byDay.keys()].sort().reverse()) {
    // Nothing moved between this day and the one that was looked at before.
    if (balance > 0) daysOnSale += daysBetween(day, after) - 1;
    const onDay = byDay.get(day) ?? [];
    balance = roundQty(balance - sumOf(onDay, ({ quantity }) => quantity));
    // A shop that sells what it doesn't have sold it that day all the same.
    const hadSome = onDay.some(({ type, quantity }) => quantity > 0 || type === 'sale');
    if (balance > 0 || hadSome) daysOnSale += 1;
    after = day;
  }
  if (balance > 0) daysOnSale += daysBetween(from, after);
  // A single piece may have sold by chance, as half of the sizes do in a shop's first week.
  const fewest = soldQty <= 1 ? daysBetween(from, to) + 1 : fewestDays;
  return roundToDecimals(soldQty / Math.max(fewest, daysOnSale), 4);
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

/** Nobody orders half a pair, nor grams of a kilo. The rounding guards against 12.000000001 becoming 13. */
const piecesToBuy = (missing: number) => Math.max(0, Math.ceil(roundQty(missing)));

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

/**
 * What customers wait for comes first, then what sold most among what is sold out. Of what there is too much of, the
 * largest stock comes first.
 */
export function mostUrgentFirst(a: Urgency, b: Urgency): number {
  const byPromise = Number(Boolean(b.missingQty)) - Number(Boolean(a.missingQty));
  const byStatus = coverageStatuses.indexOf(a.status) - coverageStatuses.indexOf(b.status);
  const byStock = a.status === 'excesso' ? b.stock - a.stock : 0;
  const byDays = (a.coverageDays ?? Number.MAX_VALUE) - (b.coverageDays ?? Number.MAX_VALUE);
  return byPromise || byStatus || byStock || byDays || b.soldQty - a.soldQty;
}

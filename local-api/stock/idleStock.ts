import {
  addDays,
  daysBetween,
  type IdleStock,
  type IdleStockItem,
  lineTotalCents,
  localDayKey,
  roundQty,
  startOfDayInZone,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { media } from '../media/media.ts';
import { movements, saleMovements } from '../products/stock.ts';
import {
  costCentsOf,
  itemKey,
  nameOf,
  piecesOf,
  type StockedItem,
  shelfKey,
  valueCentsOf,
} from '../products/stockedItems.ts';

/** So long without a sale, and the money in it is better spent on something else. */
const idleDays = 60;
const mostShown = 200;

interface Shop {
  db: Db;
  companyId: string;
  timezone: string;
  showsCosts: boolean;
}

export function idleStock(shop: Shop, stocked: readonly StockedItem[]): IdleStock {
  const idle = idleItems(shop, stocked, idleDays);
  const withoutCost = idle.filter((item) => costCentsOf(item) === null);
  return {
    days: idleDays,
    ...idleTotals(shop, idle),
    unitsWithoutCost: piecesOf(withoutCost),
    itemsCount: idle.length,
    items: idle.slice(0, mostShown).map((item) => idleItem(shop, item)),
  };
}

/**
 * What has lain on the shelf for so many days without a sale; what holds most money comes first. Pieces that were
 * given back were not sold, and what came lately has not had its chance yet.
 */
export function idleItems(
  { db, companyId, timezone }: Shop,
  stocked: readonly StockedItem[],
  days: number,
): StockedItem[] {
  const since = startOfLast(days, timezone);
  const groups = movements.groups(
    db,
    { companyId, createdAt: { from: since } },
    { by: ['productId', 'variantId', 'type'], sum: ['quantity'] },
  );
  // How much sales took of whatever moved.
  const moved = new Map<string, number>();
  for (const { productId, variantId, type, quantity } of groups) {
    const key = shelfKey(productId, variantId);
    moved.set(key, (moved.get(key) ?? 0) - (saleMovements.includes(type) ? quantity : 0));
  }
  return stocked
    .filter((item) => {
      const key = itemKey(item);
      const isSold = roundQty(moved.get(key) ?? 0) > 0;
      return item.stock > 0 && !isSold && !(moved.has(key) && wasOut(db, item, since));
    })
    .sort((a, b) => valueCentsOf(b) - valueCentsOf(a));
}

function startOfLast(days: number, timezone: string): string {
  return new Date(
    startOfDayInZone(addDays(todayInZone(timezone), 1 - days), timezone),
  ).toISOString();
}

/** Nothing of it was there when these days began. */
function wasOut(db: Db, { product, variant }: StockedItem, since: string): boolean {
  const goods = { productId: product.id, variantId: variant?.id ?? null };
  const first = movements.first(db, { ...goods, createdAt: { from: since } });
  return first !== undefined && first.balanceAfter <= first.quantity;
}

export function idleTotals({ showsCosts }: Shop, idle: readonly StockedItem[]) {
  const knowsCosts = idle.length === 0 || idle.some((item) => costCentsOf(item) !== null);
  return {
    units: piecesOf(idle),
    valueCents: sumOf(idle, valueCentsOf),
    costCents: showsCosts && knowsCosts ? sumOf(idle, costOf) : null,
  };
}

const costOf = (item: StockedItem) => lineTotalCents(item.stock, costCentsOf(item) ?? 0);

function idleItem(shop: Shop, item: StockedItem): IdleStockItem {
  const { product, variant, stock } = item;
  return {
    productId: product.id,
    variantId: variant?.id ?? null,
    name: product.name,
    variantName: variant?.name ?? null,
    label: nameOf(item),
    imageUrl: media.get(shop.db, product.mediaIds[0])?.thumbUrl ?? null,
    daysWithoutSale: daysWithoutSale(shop, item, idleDays),
    stock,
    unit: product.unit,
    costCents: shop.showsCosts && costCentsOf(item) !== null ? costOf(item) : null,
    valueCents: valueCentsOf(item),
  };
}

/** Of something that lay idle for `days`: what was sold in them came back. Null when it never sold. */
export function daysWithoutSale(
  { db, timezone }: Shop,
  { product, variant }: StockedItem,
  days: number,
): number | null {
  const sales = { productId: product.id, variantId: variant?.id ?? null, type: 'sale' } as const;
  const before = startOfLast(days, timezone);
  const last = movements.first(db, { ...sales, createdAt: { before } }, { order: '-createdAt' });
  return last ? daysBetween(localDayKey(last.createdAt, timezone), todayInZone(timezone)) : null;
}

import {
  daysBetween,
  type IdleStock,
  type IdleStockItem,
  lineTotalCents,
  localDayKey,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { thumbUrlOf } from '../media/media.ts';
import { movements } from '../products/stock.ts';
import {
  costCentsOf,
  itemKey,
  nameOf,
  retailValueCentsOf,
  type StockedItem,
  shelfKey,
  totalPieces,
} from '../products/stockedItems.ts';
import { netSoldPieces } from '../reports/netSoldPieces.ts';
import { type SoldLine, soldOrders } from '../reports/soldOrders.ts';
import { momentsOf } from '../server/lists.ts';
import { lastDays } from '../server/spanOf.ts';

/** Number of days without a sale after which an item counts as idle. */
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
    unitsWithoutCost: totalPieces(withoutCost),
    itemsCount: idle.length,
    items: idle.slice(0, mostShown).map((item) => idleItem(shop, item)),
  };
}

/**
 * Returns the items in stock that haven't sold for a number of days, the highest stock value first. Items that were out
 * of stock when this period began are left out.
 */
export function idleItems(
  shop: Shop,
  stocked: readonly StockedItem[],
  days: number,
): StockedItem[] {
  const { db, companyId, timezone } = shop;
  const sold = netSoldPieces(shop, days);
  const createdAt = momentsOf(lastDays(days, timezone), timezone);
  const moved = new Set(
    movements
      .groups(db, { companyId, createdAt }, { by: ['productId', 'variantId'] })
      .map(({ productId, variantId }) => shelfKey(productId, variantId)),
  );
  return stocked
    .filter((item) => {
      const key = itemKey(item);
      return item.stock > 0 && !sold.has(key) && !(moved.has(key) && wasOut(db, item, createdAt));
    })
    .sort((a, b) => retailValueCentsOf(b) - retailValueCentsOf(a));
}

/** Tells whether the item was out of stock when the period `createdAt` began. */
function wasOut(
  db: Db,
  { product, variant }: StockedItem,
  createdAt: ReturnType<typeof momentsOf>,
): boolean {
  const goods = { productId: product.id, variantId: variant?.id ?? null };
  const first = movements.first(db, { ...goods, createdAt });
  return first !== undefined && first.balanceAfter <= first.quantity;
}

export function idleTotals({ showsCosts }: Shop, idle: readonly StockedItem[]) {
  const knowsCosts = idle.length === 0 || idle.some((item) => costCentsOf(item) !== null);
  return {
    units: totalPieces(idle),
    valueCents: sumOf(idle, retailValueCentsOf),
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
    imageUrl: thumbUrlOf(shop.db, product.mediaIds),
    daysWithoutSale: daysWithoutSale(shop, item),
    stock,
    unit: product.unit,
    costCents: shop.showsCosts && costCentsOf(item) !== null ? costOf(item) : null,
    valueCents: retailValueCentsOf(item),
  };
}

/**
 * Returns the number of days since the last sale. Null: never sold. Returned pieces and lent ones that came back don't
 * count as sold.
 */
export function daysWithoutSale(
  { db, timezone }: Shop,
  { product, variant }: StockedItem,
): number | null {
  const goods = { productId: product.id, variantId: variant?.id ?? null };
  const isMeant = (line: SoldLine) =>
    line.productId === goods.productId && line.variantId === goods.variantId;
  const taken = movements.each(db, { ...goods, type: 'sale' }, { order: '-createdAt' });
  for (const { orderId } of taken) {
    const sale = soldOrders.get(db, orderId);
    if (sale?.lines.some(isMeant)) {
      return daysBetween(localDayKey(sale.soldAt, timezone), todayInZone(timezone));
    }
  }
  return null;
}

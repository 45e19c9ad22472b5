import {
  daysBetween,
  type IdleStock,
  type IdleStockItem,
  lineTotalCents,
  localDayKey,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { media } from '../media/media.ts';
import { movements } from '../products/stock.ts';
import {
  costCentsOf,
  itemKey,
  nameOf,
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

/** What has lain on the shelf for long without a sale. What came lately has not had its chance yet. */
export function idleStock(shop: Shop, stocked: readonly StockedItem[]): IdleStock {
  const { db, companyId, showsCosts } = shop;
  const since = new Date(Date.now() - idleDays * 24 * 60 * 60_000).toISOString();
  const movedLately = (type?: 'sale') => {
    const asked = { companyId, createdAt: { from: since }, type };
    const found = movements.groups(db, asked, { by: ['productId', 'variantId'] });
    return new Set(found.map(({ productId, variantId }) => shelfKey(productId, variantId)));
  };
  const [sold, moved] = [movedLately('sale'), movedLately()];
  const idle = stocked
    .filter((item) => {
      const key = itemKey(item);
      return item.stock > 0 && !sold.has(key) && !(moved.has(key) && wasOut(db, item, since));
    })
    .sort((a, b) => valueCentsOf(b) - valueCentsOf(a));

  const costed = idle.filter((item) => costCentsOf(item) !== null);
  const unitsOf = (items: readonly StockedItem[]) => roundQty(sumOf(items, ({ stock }) => stock));
  return {
    days: idleDays,
    units: unitsOf(idle),
    costCents: showsCosts && costed.length > 0 ? sumOf(costed, costOf) : null,
    valueCents: sumOf(idle, valueCentsOf),
    unitsWithoutCost: roundQty(unitsOf(idle) - unitsOf(costed)),
    items: idle.slice(0, mostShown).map((item) => idleItem(shop, item)),
  };
}

export const costOf = (item: StockedItem) => lineTotalCents(item.stock, costCentsOf(item) ?? 0);

/** Nothing of it was there when these days began. */
function wasOut(db: Db, { product, variant }: StockedItem, since: string): boolean {
  const goods = { productId: product.id, variantId: variant?.id ?? null };
  const first = movements.first(db, { ...goods, createdAt: { from: since } });
  return first !== undefined && first.balanceAfter <= first.quantity;
}

function idleItem({ db, timezone, showsCosts }: Shop, item: StockedItem): IdleStockItem {
  const { product, variant, stock } = item;
  const asked = { productId: product.id, variantId: variant?.id ?? null, type: 'sale' } as const;
  const last = movements.first(db, asked, { order: '-position' });
  const today = localDayKey(Date.now(), timezone);
  return {
    productId: product.id,
    variantId: variant?.id ?? null,
    name: product.name,
    variantName: variant?.name ?? null,
    label: nameOf(item),
    imageUrl: media.get(db, product.mediaIds[0])?.thumbUrl ?? null,
    daysWithoutSale: last ? daysBetween(localDayKey(last.createdAt, timezone), today) : null,
    stock,
    costCents: showsCosts && costCentsOf(item) !== null ? costOf(item) : null,
    valueCents: valueCentsOf(item),
  };
}

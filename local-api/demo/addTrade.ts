import type { Db } from '../database/database.ts';
import { addOrder, type NewOrder } from '../orders/keepOrder.ts';
import { takeFromStock } from '../orders/orderStock.ts';
import { moveStock } from '../products/stock.ts';
import { shelfKey } from '../products/stockedItems.ts';
import type { ShelfItem } from './addProduct.ts';
import { Chance } from './chance.ts';
import { beginCount, countEverything, countedAt, shelvesBeforeCount } from './counts.ts';
import { addCreditAccounts, withCredit } from './creditAccounts.ts';
import { demoDeals } from './deals.ts';
import { fillLog } from './fillLog.ts';
import { awaitOnlinePayments } from './onlinePayments.ts';
import { type DemoTrade, orderOf } from './orderOf.ts';
import { payBills, planPurchases, type TimedAction } from './purchases.ts';
import { paySiteOrders, siteOrders } from './sitePurchases.ts';
import { tellTeam } from './tellTeam.ts';

/**
 * Adds nine weeks of orders, purchases and stock movements. Afterwards, each product has the stock planned for today.
 */
export function addTrade(db: Db, shop: DemoTrade) {
  const chance = new Chance();
  const ofSite = siteOrders(db, shop);
  const orders = [
    ...withCredit(demoDeals(shop.customers, chance)).map((deal) => orderOf(db, shop, deal, chance)),
    ...ofSite.map(({ order }) => order),
  ].sort((a, b) => a.createdAt.localeCompare(b.createdAt));
  const taking = orders.filter((order) => order.hasTakenStock);
  const { happenings, arriving } = planPurchases(db, shop, taking);
  fillShelves(db, shelvesBeforeCount(shop.shelves.flat()), taking, arriving);
  const booked = orders.map((order) => addOrder(db, order));
  const sales = booked
    .filter((order) => order.hasTakenStock)
    .map(
      (order): TimedAction => ({
        at: order.createdAt,
        act: () => void takeFromStock({ db }, order),
      }),
    );
  const count = { at: countedAt(), act: () => countEverything(db, shop) };
  // Sorted by time, because each stock balance is calculated from the one before.
  const all = [...sales, ...happenings, count].sort((a, b) => a.at.localeCompare(b.at));
  for (const { act } of all) act();
  payBills(db, shop.companyId);
  beginCount(db, shop);
  addCreditAccounts(db, shop.customers, booked);
  paySiteOrders(db, ofSite);
  awaitOnlinePayments(db, booked);
  tellTeam(db, shop.companyId, booked);
  fillLog(db, booked);
}

/**
 * Books the initial stock of each item: the stock planned for today, plus all ordered pieces, minus all purchased
 * pieces.
 */
export function fillShelves(
  db: Db,
  shelves: readonly ShelfItem[],
  orders: readonly NewOrder[] = [],
  arriving: ReadonlyMap<string, number> = new Map(),
) {
  const taken = new Map<string | null, number>();
  for (const { productId, variantId, quantity } of orders.flatMap(({ items }) => items)) {
    const id = variantId ?? productId;
    taken.set(id, (taken.get(id) ?? 0) + quantity);
  }
  for (const { product, variant, left } of shelves) {
    const { id: productId, manageStock, createdAt } = product;
    const variantId = variant?.id ?? null;
    const bought = arriving.get(shelfKey(productId, variantId)) ?? 0;
    const quantity = left + (taken.get(variantId ?? productId) ?? 0) - bought;
    if (!manageStock || quantity === 0) continue;
    moveStock({ db }, { productId, variantId, type: 'initial', quantity, createdAt });
  }
}

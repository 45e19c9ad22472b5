import type { Db } from '../database/database.ts';
import { addOrder, type NewOrder } from '../orders/keepOrder.ts';
import type { StoredOrder } from '../orders/orders.ts';
import { takeFromStock } from '../orders/shelf.ts';
import { moveStock } from '../products/stock.ts';
import type { ShelfItem } from './addProduct.ts';
import { Chance } from './chance.ts';
import { beginCount, countEverything, countedAt, shelvesBeforeCount } from './counts.ts';
import { addCreditAccounts, withCredit } from './creditAccounts.ts';
import { demoDeals } from './deals.ts';
import { fillLog } from './fillLog.ts';
import { addOnlinePayment } from './onlinePayments.ts';
import { type DemoTrade, orderOf } from './orderOf.ts';
import { tellTeam } from './tellTeam.ts';

/** Lets a shop trade for nine weeks, after which its shelves hold what is meant to be left today. */
export function addTrade(db: Db, shop: DemoTrade) {
  const chance = new Chance();
  const orders = withCredit(demoDeals(shop.customers, chance)).map((deal) =>
    orderOf(db, shop, deal, chance),
  );
  fillShelves(
    db,
    shelvesBeforeCount(shop.shelves.flat()),
    orders.filter((order) => order.hasTakenStock),
  );
  const booked = orders.map((order) => addOrder(db, order));
  const taking = booked.filter((order) => order.hasTakenStock);
  const isBeforeCount = ({ createdAt }: StoredOrder) => createdAt < countedAt();
  for (const order of taking.filter(isBeforeCount)) takeFromStock({ db }, order);
  countEverything(db, shop);
  for (const order of taking.filter((each) => !isBeforeCount(each))) takeFromStock({ db }, order);
  beginCount(db, shop);
  addCreditAccounts(db, shop.customers, booked);
  addOnlinePayment(db, booked);
  tellTeam(db, shop.companyId, booked);
  fillLog(db, booked);
}

/** The first stock of each piece: what the orders will take, and what is left. */
export function fillShelves(
  db: Db,
  shelves: readonly ShelfItem[],
  orders: readonly NewOrder[] = [],
) {
  const taken = new Map<string | null, number>();
  for (const { productId, variantId, quantity } of orders.flatMap(({ items }) => items)) {
    const id = variantId ?? productId;
    taken.set(id, (taken.get(id) ?? 0) + quantity);
  }
  for (const { product, variant, left } of shelves) {
    const { id: productId, manageStock, createdAt } = product;
    const variantId = variant?.id ?? null;
    const quantity = left + (taken.get(variantId ?? productId) ?? 0);
    if (!manageStock || quantity === 0) continue;
    moveStock({ db }, { productId, variantId, type: 'initial', quantity, createdAt });
  }
}

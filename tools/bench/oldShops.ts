import { randomUUID } from 'node:crypto';
import { makeOwner } from '@torvi/local-api/accounts/members.ts';
import { openSession } from '@torvi/local-api/accounts/sessions.ts';
import { users } from '@torvi/local-api/accounts/users.ts';
import { customers } from '@torvi/local-api/customers/customers.ts';
import { type Db, inTransaction } from '@torvi/local-api/database/database.ts';
import { fillDemoShop } from '@torvi/local-api/demo/demoShop.ts';
import { orders } from '@torvi/local-api/orders/orders.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { startLocalApi } from '@torvi/local-api/server/localApi.ts';
import { createStore } from '@torvi/local-api/stores/createStore.ts';

/*
  Server with 20 stores that have sold for years. It runs in its own process, so that the benchmark itself doesn't slow
  it down.
*/

/** A signed-in user, with a product and a customer for test sales. */
export interface Seller {
  token: string;
  productId: string;
  customerId: string;
}

export interface OldShops {
  url: string;
  sellers: Seller[];
}

const shopCount = 20;
const ordersEach = 20_000;
const sellerCount = 50;
const minutesBetweenOrders = 40;

// Ends this process when the benchmark's process has ended.
process.once('disconnect', () => process.exit());
// Answers every message with the processor time that this process has used.
process.on('message', () => process.send?.(process.cpuUsage()));

const [folder = ''] = process.argv.slice(2);
const sellers: Seller[] = [];
const { url } = await startLocalApi({ data: folder, port: 0, fill });
process.send?.({ url, sellers } satisfies OldShops);

function fill(db: Db) {
  fillDemoShop(db);
  for (let shop = 0; shop < shopCount; shop++) inTransaction(db, () => addOldShop(db, shop));
}

/** Adds a copy of the demo store. Its sales are repeated until there are 20,000, one every 40 minutes up to now. */
function addOldShop(db: Db, shop: number) {
  const [model] = products.all(db);
  const ofModel = { companyId: model?.companyId ?? '', isListed: true };
  const { id: companyId } = createStore(db, { name: `Loja ${shop + 1}` });
  const newIds = new Map<string | null, string>();
  const moved = <Row extends { id: string }>(row: Row): Row & { companyId: string } => {
    const id = randomUUID();
    newIds.set(row.id, id);
    return { ...row, id, companyId };
  };
  const goods = products.find(db, ofModel).map((product) => products.put(db, moved(product)));
  const buyers = customers.find(db, ofModel).map((buyer) => customers.put(db, moved(buyer)));

  const history = orders.find(db, { companyId: ofModel.companyId, status: 'completed' });
  for (let number = 1; number <= ordersEach; number++) {
    const order = history[number % history.length];
    if (!order) throw new Error('The demo shop has no sales');
    const ageMs = (ordersEach - number) * minutesBetweenOrders * 60_000;
    const createdAt = new Date(Date.now() - ageMs).toISOString();
    const customerId = newIds.get(order.customerId) ?? null;
    const isNew = number > ordersEach - 20;
    orders.put(db, {
      ...moved(order),
      number,
      customerId,
      createdAt,
      status: isNew ? 'open' : 'completed',
      completedAt: isNew ? null : createdAt,
    });
  }

  const simple = goods.filter(({ variants }) => variants.length === 0);
  for (let seller = shop; seller < sellerCount; seller += shopCount) {
    const person = users.all(db)[0];
    if (!person) throw new Error('The demo shop has no team');
    const user = users.put(db, { ...person, id: randomUUID(), email: `${seller}@loja.example` });
    makeOwner(db, user.id, companyId);
    const client = { type: 'mobile', userAgent: 'bench', ip: '127.0.0.1' } as const;
    sellers.push({
      token: openSession(db, client, { userId: user.id, companyId }),
      productId: simple[seller % simple.length]?.id ?? '',
      customerId: buyers[seller % buyers.length]?.id ?? '',
    });
  }
}

/*
 * Checks the forecast of how long the stock lasts, first through the pure functions `dailyAvgOf`
 * and `statusOf`, then through the report of the API. Some tests share one demo shop and look up
 * their own products by id or name. Those that read the first item or the whole order of the list
 * open a new shop, where no other products get in the way.
 */
import type { Customer, Order, Product, Purchase, StockCoverageReport } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { orders } from '../orders/orders.ts';
import { moveStock } from '../products/stock.ts';
import { daysAgo, testShop } from '../testing/testShop.ts';
import { dailyAvgOf, statusOf } from './stockCoverage.ts';

const shop = testShop();
const zone = 'America/Sao_Paulo';
/**
 * Both ends count, which makes ten days.
 */
const tenDays = { from: '2026-03-01', to: '2026-03-10' };

/** At noon in the store's time zone. */
const moved = (day: string, type: 'sale' | 'purchase', quantity: number) =>
  ({ type, quantity, createdAt: `${day}T15:00:00.000Z` }) as const;

// Sales have negative quantities. The stock given is that at the end of the period, and earlier
// balances follow from the movements. In the second case 10 pieces at the end mean 2 at the start;
// the shelf is empty on 2 and 3 March, so 2 sold pieces are divided by 8 days. Sales on a single
// day are divided by at least 7 days, but a single piece by all ten.
test.each([
  ['every day counts while there is some', 2, 8, [moved('2026-03-02', 'sale', -2)], 0.2],
  [
    'days without any to sell are left out',
    2,
    10,
    [moved('2026-03-01', 'sale', -2), moved('2026-03-04', 'purchase', 10)],
    0.25,
  ],
  ['what was only lent did not sell', 0, 8, [moved('2026-03-01', 'sale', -2)], 0],
  [
    'what was gone in a day sells so much in a week',
    7,
    0,
    [moved('2026-03-10', 'purchase', 7), moved('2026-03-10', 'sale', -7)],
    1,
  ],
  [
    'a single piece sells so much in the whole period',
    1,
    0,
    [moved('2026-03-10', 'purchase', 1), moved('2026-03-10', 'sale', -1)],
    0.1,
  ],
] as const)('%s', (_, soldQty, stock, movements, dailyAvg) => {
  expect(dailyAvgOf({ stock, soldQty, unit: 'un' }, movements, tenDays, zone)).toBe(dailyAvg);
});

// The quantity sold is below 1, but the rule for a single piece must not apply: 0.7 kg are divided
// by 7 days, which gives 0.1, and not by all ten, which would give 0.07.
test('less than a kilo in several sales is no single piece', () => {
  const sales = Array(7).fill(moved('2026-03-10', 'sale', -0.1));
  const movements = [moved('2026-03-10', 'purchase', 0.7), ...sales];
  const cheese = { stock: 0, soldQty: 0.7, unit: 'kg' };
  expect(dailyAvgOf(cheese, movements, tenDays, zone)).toBe(0.1);
});

// The limits of 7 and 90 days belong to the lower status. Null means that nothing sells, so there
// is no number of days; this is decided before the empty stock, since 0 pieces with null count as
// excess and not as sold out.
test.each([
  [0, 0, 'ruptura'],
  [3, 7, 'critico'],
  [3, 7.1, 'atencao'],
  [3, 15.1, 'ok'],
  [3, 90, 'ok'],
  [3, 90.1, 'excesso'],
  [0, null, 'excesso'],
] as const)('%d in stock for %s days is %s', (stock, coverageDays, status) => {
  expect(statusOf(stock, coverageDays)).toBe(status);
});

test('what sells is suggested for the days until the goods arrive and those after', async () => {
  const call = await shop.signedIn();
  const name = 'Meia de algodão';
  const product = { name, priceCents: 1000, costCents: 400, manageStock: true, initialStock: 10 };
  const { id } = (await call<Product>('POST /products', product)).body;
  await call('POST /orders', {
    items: [{ productId: id, name, quantity: 6, listPriceCents: 1000, unitPriceCents: 1000 }],
    payments: [{ method: 'cash', amountCents: 6000 }],
  });
  // Neither sold nor in stock, only ordered from a supplier: the report leaves this product out.
  const ordered = (
    await call<Product>('POST /products', { name: 'Luva', priceCents: 1000, manageStock: true })
  ).body;
  const items = [{ productId: ordered.id, description: 'Luva', quantity: 10, unitCostCents: 500 }];
  const purchase = (await call<Purchase>('POST /purchases', { items })).body;
  // Confirmed but not received, so the goods are on order without being in stock.
  await call(`POST /purchases/${purchase.id}/confirm`);

  // The 5 days until the goods arrive and the 10 after them make the 15 days of the calculation
  // below. The high limit keeps the demo shop's other products from pushing this one off the list,
  // and the count at the end needs the whole list too.
  const read = async (device = call) =>
    (
      await device<StockCoverageReport>(
        'GET /intelligence/stock?leadTimeDays=5&targetDays=10&limit=1000',
      )
    ).body;
  const report = await read();
  // In stock for one day only, but sales are divided by at least 7 days. 6 / 7 × 15 days = 12.9 pieces, minus 4 in
  // stock.
  expect(report.items.find(({ productId }) => productId === id)).toMatchObject({
    status: 'critico',
    soldQty: 6,
    dailyAvg: 0.8571,
    coverageDays: 4.7,
    suggestedQty: 9,
    unitCostCents: 400,
  });
  expect(report.items.map(({ productId }) => productId)).not.toContain(ordered.id);
  expect(report.idle.items.map((item) => item.name)).not.toContain(name);
  // Each listed product is counted under exactly one status, so the counts add up to the length of
  // the list.
  const counted = Object.values(report.counts).reduce((sum, count) => sum + count, 0);
  expect(counted).toBe(report.items.length);
});

test('the forecast follows what customers kept, on the day on which they bought it', async () => {
  const call = await shop.newShop();
  const { id: customerId } = (await call<Customer>('POST /customers', { name: 'Ana' })).body;
  const goods = { name: 'Vestido', priceCents: 100_00, manageStock: true, initialStock: 30 };
  const { id: productId } = (await call<Product>('POST /products', goods)).body;
  // `more` comes last so that it can replace the payments, as the lent goods below need.
  const book = async (quantity: number, more = {}) => {
    const payments = [{ method: 'pix', amountCents: quantity * 100_00 }];
    const sale = { customerId, items: [{ productId, quantity }], payments, ...more };
    return (await call<Order>('POST /orders', sale)).body;
  };
  const soldQty = async () =>
    (await call<StockCoverageReport>('GET /intelligence/stock')).body.items[0]?.soldQty;

  // Goods lent to the customer, due back in one day. They leave the shelf but aren't sold, so the
  // report still counts 0.
  const lent = await book(10, {
    payments: [],
    conditional: { dueAt: new Date(Date.now() + 86_400_000).toISOString() },
  });
  expect(lent.isConditional).toBe(true);
  expect(await soldQty()).toBe(0);

  const old = await book(8);
  // Moves the sale out of the report's period by writing to the database directly.
  orders.change(shop.api.db, old.id, { completedAt: daysAgo(45) });
  const now = await book(3);
  // Both returns happen today, but each belongs to the day of its sale. Only 3 − 1 = 2 pieces
  // count; the 5 pieces from the old order must not reduce the current sales.
  for (const [{ id, items }, quantity] of [
    [old, 5],
    [now, 1],
  ] as const) {
    const returned = [{ orderItemId: items[0]?.id, quantity }];
    await call(`POST /orders/${id}/returns`, { items: returned, refund: 'cash' });
  }
  expect(await soldQty()).toBe(2);
});

test('of what there is too much of, the largest stock comes first', async () => {
  const call = await shop.newShop();
  for (const [name, initialStock] of Object.entries({ Saia: 20, Camisa: 263, Boné: 5 })) {
    const goods = { name, initialStock, priceCents: 50_00, manageStock: true };
    const { id: productId } = (await call<Product>('POST /products', goods)).body;
    // One skirt is sold, so only skirts have a number of days until they run out.
    const payments = [{ method: 'pix', amountCents: 50_00 }];
    // Leaves 19 skirts. Even if the one sale is divided by only 7 days, they last 133 days, well
    // above the limit of 90 for excess.
    if (name === 'Saia')
      await call('POST /orders', { items: [{ productId, quantity: 1 }], payments });
  }
  const { items } = (await call<StockCoverageReport>('GET /intelligence/stock?status=excesso'))
    .body;
  // Sorted by pieces, 263, 19 and 5, whether or not there is a number of days.
  expect(items.map(({ name }) => name)).toEqual(['Camisa', 'Saia', 'Boné']);
});

test('what is back on the shelf after being sold out does not lie idle yet', async () => {
  const call = await shop.signedIn();
  const { db } = shop.api;
  // Starts at 0 so that the first stock can be booked below with a date in the past.
  const goods = { priceCents: 1000, manageStock: true, initialStock: 0 };
  const register = async (name: string) =>
    (await call<Product>('POST /products', { ...goods, name })).body.id;

  const [back, more] = [await register('Cinto de volta'), await register('Cinto parado')];
  for (const productId of [back, more]) {
    moveStock({ db }, { productId, type: 'initial', quantity: 4, createdAt: daysAgo(100) });
  }
  // This sale is older than the 60 days after which goods count as idle, so it doesn't keep the
  // belt off the list by itself.
  moveStock({ db }, { productId: back, type: 'sale', quantity: -4, createdAt: daysAgo(90) });
  for (const productId of [back, more]) {
    moveStock({ db }, { productId, type: 'purchase', quantity: 2, createdAt: daysAgo(5) });
  }
  // In the last 60 days both belts have only the purchase of 2. It leaves a balance of 2 for the
  // first, whose shelf was therefore empty before, and 6 for the second, which had 4 lying there
  // all the time.
  const { idle } = (await call<StockCoverageReport>('GET /intelligence/stock')).body;
  const found = idle.items.filter(({ name }) => name.startsWith('Cinto'));
  expect(found).toMatchObject([{ name: 'Cinto parado', stock: 6, daysWithoutSale: null }]);
});

test('costs are for those who may see them, and the forecast for those who may see it', async () => {
  const seller = await shop.signedIn('vendas@loja.example');
  expect((await seller('GET /intelligence/stock')).status).toBe(403);

  const analyst = await shop.signedInWith(['intelligence.view']);
  const { status, body } = await analyst<StockCoverageReport>('GET /intelligence/stock');
  expect(status).toBe(200);
  // Makes sure that there are items at all; otherwise the check for hidden costs would pass on an
  // empty list.
  expect(body.items.length).toBeGreaterThan(0);
  expect(body.items.filter(({ unitCostCents }) => unitCostCents !== null)).toEqual([]);
  // The totals and the single items each have a cost, and both must be hidden.
  const idle = [body.idle, ...body.idle.items];
  expect(idle.filter(({ costCents }) => costCents !== null)).toEqual([]);

  // Users who manage purchases see unit costs, since purchases show them anyway.
  const buyer = await shop.signedInWith(['intelligence.view', 'purchases.manage']);
  const buyers = (await buyer<StockCoverageReport>('GET /intelligence/stock')).body;
  expect(buyers.items.some(({ unitCostCents }) => unitCostCents !== null)).toBe(true);
  // The right to manage purchases opens the unit costs but not the cost of the idle stock.
  expect(buyers.idle.costCents).toBeNull();
});

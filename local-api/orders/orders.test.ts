/*
 * Tests orders mostly through the API: search, what a seller may see compared with the owner, and
 * which phone an order shows. The requests go to one test shop, signed in as the default account
 * or by e-mail. The last test needs no API and fills databases of its own under a fake clock.
 */
import type { Customer, Order, OrderCounts, OrderListItem, PagedList } from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { openDatabase } from '../database/openDatabase.ts';
import { fillDemoShop } from '../demo/demoShop.ts';
import { testShop } from '../testing/testShop.ts';
import { orders } from './orders.ts';

const shop = testShop();
// The last test fakes the date. Without this reset, the fixed time would outlast it.
afterEach(() => vi.useRealTimers());

/**
 * The large page lets callers compare `items` with `total`, which works for up to 200 matches.
 */
async function find(query: string, email?: string): Promise<PagedList<OrderListItem>> {
  const call = await shop.signedIn(email);
  return (await call<PagedList<OrderListItem>>(`GET /orders?pageSize=200&${query}`)).body;
}

test('an order is found by its number or its customer', async () => {
  const [latest] = (await find('')).items;
  expect(latest).toMatchObject({ status: 'open', source: 'catalog', paymentStatus: 'unpaid' });
  // `%23` is an encoded "#". A plain one would start the URL's fragment and never reach the
  // server.
  for (const q of [`${latest?.number}`, `%23${latest?.number}`]) {
    expect((await find(`q=${q}`)).items).toEqual([latest]);
  }
  const { items, total } = await find('q=celia');
  // Checks names and number at once, and finds "Célia" without the accent. An empty result would
  // pass, hence the next check.
  expect(items.map(({ customerName }) => customerName)).toEqual(Array(total).fill('Célia Barros'));
  expect(total).toBeGreaterThan(0);
});

test('a seller sees the orders in progress, but no sale of a colleague', async () => {
  const { items } = await find('', 'vendas@loja.example');
  const sellers = items.filter(({ completedAt }) => completedAt).map((sale) => sale.sellerName);
  // Null stands for sales without a seller, which also belong to members who manage orders.
  expect(new Set(sellers)).toEqual(new Set(['Bia Nogueira', null]));

  const counts = async (email?: string) =>
    (await (await shop.signedIn(email))<OrderCounts>('GET /orders/counts')).body;
  expect(await counts('vendas@loja.example')).toEqual(await counts());
  // The five statuses add up to `active`: 2 + 1 + 2 + 1 + 1 = 7. The conditionals aren't added to
  // it.
  expect(await counts()).toEqual({
    active: 7,
    conditional: 2,
    open: 2,
    confirmed: 1,
    in_progress: 2,
    ready: 1,
    shipped: 1,
  });
});

test('whoever concludes the order or the bag of a colleague sees it to its receipt', async () => {
  const [owner, seller] = [await shop.signedIn(), await shop.signedIn('vendas@loja.example')];
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 50_00 }];
  const payments = [{ method: 'pix', amountCents: 50_00 }];
  const book = async (more: object) =>
    (await owner<Order>('POST /orders', { items, ...more })).body.id;
  const [rosa] = (await owner<PagedList<Customer>>('GET /customers')).body.items;

  // Left open, so that the seller is the one who completes it.
  const order = await book({ payments, complete: false });
  await seller(`POST /orders/${order}/status`, { status: 'completed' });
  const bag = await book({ conditional: {}, customerId: rosa?.id });
  await seller(`POST /orders/${bag}/conditional/close`, { payments });
  for (const id of [order, bag]) {
    expect((await seller(`GET /orders/${id}/receipt`)).status).toBe(200);
  }
  // The counterpart: the seller had no part in this sale. Without it, the test would also pass if
  // she could open every receipt.
  const sale = await book({ payments });
  expect((await seller(`GET /orders/${sale}/receipt`)).status).toBe(403);
});

test('an order tells the number that the customer has now, and keeps that of a stranger', async () => {
  const call = await shop.signedIn();
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 50_00 }];
  const { id: customerId } = (await call<Customer>('POST /customers', { name: 'Neide Prado' }))
    .body;
  const { id } = (await call<Order>('POST /orders', { items, customerId, complete: false })).body;
  // Each change must show in the order and in the list, though the order itself isn't edited. Null
  // counts too: a removed number must not bring back an older one.
  for (const [phone, kept] of [
    ['11 98888-0001', '5511988880001'],
    ['11 98888-0002', '5511988880002'],
    [null, null],
  ]) {
    await call(`PATCH /customers/${customerId}`, { phone });
    expect((await call<Order>(`GET /orders/${id}`)).body.customerPhone).toBe(kept);
    expect((await find('q=neide')).items).toMatchObject([{ customerPhone: kept }]);
  }
  // Changes the stored order directly to take the customer away, so that `contactOf` falls back on
  // the order's own phone.
  orders.change(shop.api.db, id, { customerId: null, customerPhone: '5511977770000' });
  expect((await call<Order>(`GET /orders/${id}`)).body.customerPhone).toBe('5511977770000');
});

test('the demo shop is the same at any time of the day', () => {
  // Only `Date` is faked, so other timers keep running.
  vi.useFakeTimers({ toFake: ['Date'] });
  // Both times fall on the same day, in UTC too: 03:20 and 22:45. Soon after midnight, an order
  // booked for later that day would lie in the future.
  const [atNight, inTheEvening] = ['00:20', '19:45'].map((time) => {
    vi.setSystemTime(`2026-03-10T${time}:00-03:00`);
    const db = openDatabase('memory');
    fillDemoShop(db);
    const booked = orders.all(db);
    expect(booked.every(({ createdAt }) => createdAt <= new Date().toISOString())).toBe(true);
    return booked.map(({ number, customerName, totalCents }) => [number, customerName, totalCents]);
  });
  expect(atNight).toEqual(inTheEvening);
});

import type { PagedList, Product } from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('a request with a known key is answered as the first time, and booked once', async () => {
  const key = { 'idempotency-key': 'press-1' };
  const call = await shop.signedIn('dona@loja.example', key);
  const count = async () => (await call<PagedList<Product>>('GET /products')).body.total;
  const before = await count();
  const cap = { name: 'Boné', priceCents: 50_00 };

  // What was refused is not remembered: the shop may be able to do it by now.
  expect((await call('POST /products', { name: '' })).status).toBe(422);
  const first = await call<Product>('POST /products', cap);
  expect(first.status).toBe(200);
  expect(await call('POST /products', cap)).toEqual(first);
  expect((await call('POST /products', { ...cap, priceCents: 60_00 })).status).toBe(409);
  expect(await count()).toBe(before + 1);

  // The key says nothing at another address, or of another person.
  expect((await call('POST /categories', { name: 'Bonés' })).status).toBe(200);
  const manager = await shop.signedIn('gerente@loja.example', key);
  expect((await manager<Product>('POST /products', cap)).body.id).not.toBe(first.body.id);

  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 25 * 60 * 60 * 1000 });
  const nextDay = await call<Product>('POST /products', cap);
  vi.useRealTimers();
  expect(nextDay.body.id).not.toBe(first.body.id);
});

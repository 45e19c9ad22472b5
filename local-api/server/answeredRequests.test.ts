import { request } from 'node:http';
import { setTimeout as sleep } from 'node:timers/promises';
import {
  type AuthAnswer,
  countRetryMs,
  type InventoryCount,
  type InventoryCountDetail,
  type InventoryScanResult,
  type PagedList,
  type Product,
  type SessionRecord,
} from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { demoPassword } from '../demo/demoShop.ts';
import { testShop } from '../testing/testShop.ts';
import { AnsweredRequests } from './answeredRequests.ts';

const shop = testShop();
const press = (key: string) => ({ 'idempotency-key': key });

test('a press that comes again is answered as the first time, and done once', async () => {
  const call = await shop.signedIn('dona@loja.example', press('cap'));
  const count = async () => (await call<PagedList<Product>>('GET /products')).body.total;
  const before = await count();
  const cap = { name: 'Boné', priceCents: 50_00 };

  // The response to a refused request isn't kept, because the request may succeed the next time.
  expect((await call('POST /products', { name: '' })).status).toBe(422);
  const both = await Promise.all([call('POST /products', cap), call('POST /products', cap)]);
  expect(both[0]).toMatchObject({ status: 200, body: cap });
  expect(both[1]).toEqual(both[0]);
  expect((await call('POST /products', { ...cap, priceCents: 60_00 })).status).toBe(409);
  expect(await count()).toBe(before + 1);

  // Responses without secrets are only in the database, because thousands of them would fill the memory.
  shop.api.db.exec('delete from presses');
  expect((await call('POST /products', cap)).body).not.toEqual(both[0]?.body);

  // The same key at another URL belongs to another request.
  expect((await call('POST /categories', { name: 'Bonés' })).status).toBe(200);
});

test('a scan that a device repeats after half a day offline is counted once', async () => {
  const call = await shop.signedIn('dona@loja.example', press('scan'));
  const counts = (await call<PagedList<InventoryCount>>('GET /inventory?status=open')).body;
  const path = `/inventory/${counts.items[0]?.id}`;
  const { items } = (await call<InventoryCountDetail>(`GET ${path}?filter=pending`)).body;
  const scan = () => call<InventoryScanResult>(`POST ${path}/scan`, { itemId: items.items[0]?.id });
  expect((await scan()).body.item.countedQty).toBe(1);

  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + countRetryMs });
  for (const _batch of new AnsweredRequests(shop.api.db).forgetOld());
  expect((await scan()).body.item.countedQty).toBe(1);
  vi.useRealTimers();
});

test('what used up its own proof is told as done, but a sign-in is handed to nobody else', async () => {
  const account = { email: 'bia@loja.example', password: 'senha-comprida' };
  const signUp = { ...account, name: 'Bia', storeName: 'Loja da Bia', acceptTerms: true };
  const first = await shop.device(press('way in'))('POST /auth/signup', signUp);
  const again = shop.device(press('way in'));
  expect(await again('POST /auth/signup', signUp)).toEqual(first);
  expect((await again('GET /auth/me')).status).toBe(200);
  const other = shop.device(press('way in'));
  expect((await other('POST /auth/signup', { ...signUp, name: 'Eva' })).status).toBe(409);
  expect((await other('GET /auth/me')).status).toBe(401);

  const change = { currentPassword: account.password, newPassword: 'senha-bem-nova' };
  for (const _time of [1, 2]) {
    expect((await again('POST /auth/change-password', change)).status).toBeLessThan(300);
  }
  // The response to the sign-up contains session data, so it must not be stored in the database.
  const { count } = shop.api.db
    .prepare("select count(*) as count from presses where data like '%companies%'")
    .get() as { count: number };
  expect(count).toBe(0);
});

test('half a call, from a line that broke, holds up nobody', async () => {
  const phone = { 'x-client-type': 'mobile' };
  const signIn = { email: 'dona@loja.example', password: demoPassword() };
  const { token } = (await shop.device(phone)<AuthAnswer>('POST /auth/login', signIn)).body;
  const headers = { ...phone, ...press('slow line'), authorization: `Bearer ${token}` };
  const scarf = { name: 'Canga listrada', priceCents: 80_00 };

  const half = request(`${shop.api.url}/api/products`, {
    method: 'POST',
    headers: { ...headers, 'x-requested-with': 'fetch', 'content-length': 1_000 },
  });
  half.on('error', () => {});
  half.write(JSON.stringify(scarf));
  await sleep(200);
  expect((await shop.device(headers)('POST /products', scarf)).status).toBe(200);
  half.destroy();
});

test('a call is done in the store that it names, if its sender works there', async () => {
  const call = await shop.signedIn();
  const { companies, company } = (await call<SessionRecord>('GET /auth/me')).body;
  const other = companies.find(({ id }) => id !== company?.id)!;
  const there = await shop.signedIn('dona@loja.example', { 'x-store-id': other.id });

  const { id } = (await there<Product>('POST /products', { name: 'Canga', priceCents: 1_00 })).body;
  expect((await call(`GET /products/${id}`)).status).toBe(404);
  await call('POST /auth/switch-company', { companyId: other.id });
  expect((await call(`GET /products/${id}`)).status).toBe(200);
  // `/auth/me` returns the store of the session, not the one in the request's header.
  expect((await there<SessionRecord>('GET /auth/me')).body.company?.id).toBe(company?.id);

  const seller = await shop.signedIn('vendas@loja.example', { 'x-store-id': other.id });
  expect((await seller('GET /products')).status).toBe(403);
});

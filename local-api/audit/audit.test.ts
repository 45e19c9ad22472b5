import {
  type AuditEntry,
  type Company,
  type Customer,
  type PagedList,
  type Product,
  type ProductCategory,
  type SessionRecord,
  storeHeader,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { type Device, testShop } from '../testing/testShop.ts';
import { addEntry, auditLog } from './auditLog.ts';
import { changedFields } from './changedFields.ts';

const shop = testShop();

async function read(call: Device, query = '') {
  return (await call<PagedList<AuditEntry>>(`GET /audit?${query}`)).body.items;
}

test('a write tells who did what, and what is different now', async () => {
  const manager = await shop.signedIn('gerente@loja.example', { 'user-agent': 'Balcão' });
  const { id } = (await manager<Customer>('POST /customers', { name: 'Rita Lima' })).body;
  await manager(`PATCH /customers/${id}`, { name: 'Rita Lima', notes: 'Prefere sábado' });
  const owner = await shop.signedIn();
  const [, updated, created] = await read(owner);
  expect(created).toMatchObject({
    action: 'customer.created',
    summary: 'Rita Lima',
    changes: null,
  });
  expect(updated).toMatchObject({
    action: 'customer.updated',
    summary: 'Rita Lima',
    actorType: 'user',
    actorEmail: 'gerente@loja.example',
    userAgent: 'Balcão',
    changes: { notes: { from: null, to: 'Prefere sábado' } },
    sealed: true,
  });

  // Refused requests and requests that only read aren't logged.
  await manager(`PATCH /customers/${id}`, { name: '' });
  await manager('GET /customers');
  expect((await read(owner))[1]?.id).toBe(updated?.id);
});

test('some deeds have a name that depends on what they did', async () => {
  const owner = await shop.signedIn();
  const { items } = (await owner<PagedList<Product>>('GET /products?pageSize=1')).body;
  const [product] = items;
  await owner(`PATCH /products/${product?.id}`, { name: product?.name, priceCents: 123_45 });
  expect((await read(owner))[0]).toMatchObject({
    action: 'product.price_changed',
    severity: 'notice',
    changes: { priceCents: { from: product?.priceCents, to: 123_45 } },
  });

  const [first, second] = (await owner<ProductCategory[]>('GET /categories')).body;
  await owner(`PATCH /products/${product?.id}`, { categoryId: first?.id });
  await owner(`PATCH /products/${product?.id}`, { categoryId: second?.id });
  expect((await read(owner))[0]).toMatchObject({
    changes: { categoryId: { from: first?.name, to: second?.name } },
  });

  const { pix } = (await owner<Company>('GET /company')).body.settings.payment;
  const key = 'outra@loja.example';
  await owner('PATCH /company/settings/payment', { pix: { ...pix, key } });
  expect((await read(owner))[0]).toMatchObject({
    action: 'settings.payment_updated',
    summary: null,
    changes: { pix: { from: pix, to: { ...pix, key } } },
  });
});

test('a store sees its own log alone, and only those who may', async () => {
  const owner = await shop.signedIn();
  await shop.device()('POST /auth/login', { email: 'dona@loja.example', password: 'adivinhada' });
  expect((await read(owner))[0]).toMatchObject({
    action: 'auth.login_failed',
    severity: 'warning',
  });

  const { company, companies } = (await owner<SessionRecord>('GET /auth/me')).body;
  const other = companies.find(({ id }) => id !== company?.id);
  await owner('POST /auth/switch-company', { companyId: other?.id });
  expect(await read(owner)).toEqual([]);
  await owner('POST /auth/switch-company', { companyId: company?.id });
  const [switched, before] = await read(owner);
  expect(switched).toMatchObject({ action: 'auth.switch_company', summary: null, changes: null });
  expect(before?.action).toBe('auth.login_failed');

  // The session has one store open, while this tab still shows the other one.
  const tab = await shop.signedIn(undefined, { [storeHeader]: `${other?.id}` });
  await tab('POST /categories', { name: 'Bolsas' });
  expect((await read(tab))[0]?.summary).toBe('Bolsas');

  const seller = await shop.signedIn('vendas@loja.example');
  expect((await seller('GET /audit')).status).toBe(403);
});

test('the log is searched by person, deed and detail, and by what it says literally', async () => {
  const owner = await shop.signedIn();
  await owner('POST /customers', { name: 'Ângela 100%' });
  await owner('POST /categories', { name: 'Angorá' });
  const found = async (query: string) => (await read(owner, query)).map(({ summary }) => summary);
  expect(await found('q=angela')).toEqual(['Ângela 100%']);
  expect(await found('q=0%25')).toEqual(['Ângela 100%']);
  expect(await found('q=criou%20categoria')).toEqual(['Angorá']);
  const goods = { name: 'Brinco', priceCents: 1000, manageStock: true, initialStock: 3 };
  const { id } = (await owner<Product>('POST /products', goods)).body;
  const theft = { type: 'loss', quantity: 1, reason: 'Furto' };
  await owner(`POST /products/${id}/stock-movements`, theft);
  expect(await found('q=furto')).toEqual(['Brinco']);
  expect(await found('action=category.')).toEqual(['Angorá']);
  expect(await found('action=categor')).toEqual(['Angorá']);
  expect(await found(`from=${new Date(Date.now() + 60_000).toISOString()}`)).toEqual([]);
  expect(await found('severity=critical')).toEqual([]);
});

test('a report does not tell who sent it, and a changed entry loses its seal', async () => {
  const owner = await shop.signedIn();
  const { db } = shop.api;
  const { id: companyId } = (await owner<Company>('GET /company')).body;
  const ip = '203.0.113.7';
  const metadata = { text: 'Não entregou', email: 'cliente@example.com' };
  addEntry(db, { companyId, actorType: 'public', action: 'store.reported', ip, metadata });
  const [reported] = await read(owner);
  expect(reported).toMatchObject({ action: 'store.reported', ip: null, metadata: null });

  auditLog.change(db, `${companyId}/${reported?.id}`, { action: 'store.praised' });
  expect((await read(owner))[0]).toMatchObject({ action: 'store.praised', sealed: false });
});

test('secrets stay out of the log, but not that they were changed', () => {
  const account = { label: 'Conta', accessToken: 'a' };
  const from = { account, password: 'x', apiSecret: 'y', key: 'pix' };
  const to = {
    account: { ...account, accessToken: 'b' },
    password: 'z',
    apiSecret: null,
    key: 'p',
  };
  expect(changedFields(from, to, Object.keys(from))).toEqual({
    account: { from: { label: 'Conta' }, to: { label: 'Conta', accessToken: '[redacted]' } },
    password: { to: '[redacted]' },
    apiSecret: { from: '[redacted]' },
    key: { from: 'pix', to: 'p' },
  });
});

test('members who may not see costs read no changed costs, wherever they are', async () => {
  const owner = await shop.signedIn();
  const { id: companyId } = (await owner<Company>('GET /company')).body;
  const small = { id: 'p', name: 'P', priceCents: 50_00 };
  const prices = { priceCents: { from: 50_00, to: 60_00 } };
  const changes = {
    ...prices,
    costCents: { from: 20_00, to: 25_00 },
    variants: { from: [{ ...small, costCents: 20_00 }], to: [{ ...small, costCents: 25_00 }] },
    stock: { from: { last: { unitCostCents: 1, quantity: 1 } }, to: { last: { quantity: 2 } } },
  };
  addEntry(shop.api.db, { companyId, actorType: 'system', action: 'product.updated', changes });
  expect((await read(owner))[0]?.changes).toEqual(changes);
  const reader = await shop.signedInWith(['audit.view']);
  const [entry] = await read(reader, 'action=product.updated');
  expect(entry).toMatchObject({ sealed: true });
  expect(entry?.changes).toEqual({
    ...prices,
    stock: { from: { last: { quantity: 1 } }, to: { last: { quantity: 2 } } },
  });
});

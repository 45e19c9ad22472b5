import type { PagedList, ProductCategory, ProductListItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();
const listOf = async (call: Device) => (await call<ProductCategory[]>('GET /categories')).body;

test('a hidden category keeps hidden when it gets another name', async () => {
  const call = await shop.signedIn();
  const { id } = (await call<ProductCategory>('POST /categories', { name: 'Outlet' })).body;
  await call(`PATCH /categories/${id}`, { showInCatalog: false });
  await call(`PATCH /categories/${id}`, { name: 'Ponta de estoque' });
  expect((await listOf(call)).at(-1)).toMatchObject({
    name: 'Ponta de estoque',
    showInCatalog: false,
    isActive: true,
  });
});

test('each name is used once', async () => {
  const call = await shop.signedIn();
  const taken = await call('POST /categories', { name: 'leggings' });
  expect(taken.body.error.message).toBe('Já existe uma categoria com esse nome.');
  const [first, second] = await listOf(call);
  expect((await call(`PATCH /categories/${second?.id}`, { name: first?.name })).status).toBe(409);
  expect((await call(`PATCH /categories/${first?.id}`, { name: 'LEGGINGS' })).status).toBe(204);
});

test('a new order copes with categories that came and went meanwhile', async () => {
  const call = await shop.signedIn();
  const before = await listOf(call);
  const [first, second, deleted, ...others] = before.map(({ id }) => id);
  await call(`DELETE /categories/${deleted}`);
  await call('PUT /categories/reorder', { ids: [deleted, second, first] });
  const after = await listOf(call);
  expect(after.map(({ id }) => id)).toEqual([second, first, ...others]);
  expect(after.map(({ sortOrder }) => sortOrder)).toEqual(after.map((_, index) => index));
});

test('the products of a deleted category stay', async () => {
  const call = await shop.signedIn();
  const shoes = (await listOf(call)).find(({ name }) => name === 'Calçados');
  const find = async () =>
    (await call<PagedList<ProductListItem>>('GET /products?q=tenis%20leve')).body.items;
  const before = await find();
  expect((await call(`DELETE /categories/${shoes?.id}`)).status).toBe(204);
  expect(await find()).toEqual(before.map((product) => ({ ...product, categoryName: null })));
});

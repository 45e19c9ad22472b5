import type {
  PagedList,
  Product,
  ProductCategory,
  ProductImportResult,
  ProductListItem,
} from '@torvi/contracts';
import { afterEach, expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';
import { wrongBalances } from '../testing/wrongBalances.ts';

const shop = testShop();
afterEach(() => expect(wrongBalances(shop.api.db)).toEqual([]));

const row = (name: string, fields: object = {}) => ({ name, priceCents: 49_90, ...fields });

test('a file that is sent again adds only what the shop lacks', async () => {
  const call = await shop.signedIn();
  const send = async (...rows: object[]) =>
    (await call<ProductImportResult>('POST /products/import', { rows })).body;
  const rows = [
    row('Faixa', { code: 'F-1', stock: 5 }),
    row('Corda', { barcode: '7891000000001', stock: 2.5 }),
    row('Fita', { code: 'f-1' }),
    // What spreadsheets write for goods without a barcode says nothing.
    row('Luva', { barcode: 'SEM GTIN' }),
    row('Touca', { barcode: 'SEM GTIN' }),
    row('LUVA', { stock: 3 }),
  ];
  expect(await send(...rows)).toEqual({
    created: 4,
    skipped: [
      { row: 2, reason: 'Já cadastrado como “Faixa”' },
      { row: 5, reason: 'Já cadastrado como “Luva”, que recebeu o estoque' },
    ],
  });
  expect(await send(...rows)).toMatchObject({ created: 0 });

  // The same goods have got codes in the file since, and lost them again.
  const coded = [
    row('Faixa', { barcode: '7891000000002', stock: 5 }),
    row('Luva', { code: 'L-1' }),
    row('Touca', { code: 'T-1', barcode: '7891000000003', stock: 3 }),
  ];
  const reason = 'Já cadastrado como “Luva”, que recebeu o código';
  expect(await send(...coded)).toMatchObject({ created: 0, skipped: [{}, { reason }, {}] });
  expect(await send(row('Touca', { stock: 3 }))).toMatchObject({ created: 0 });
  const { items } = (await call<PagedList<ProductListItem>>('GET /products?q=touca')).body;
  expect((await call<Product>(`GET /products/${items[0]?.id}`)).body).toMatchObject({
    code: 'T-1',
    barcode: '7891000000003',
    stock: 3,
  });
  // Some files have the barcode as the shop's own code.
  expect(await send(row('Corda azul', { code: '7891000000001' }))).toEqual({
    created: 0,
    skipped: [{ row: 0, reason: 'Já cadastrado como “Corda”' }],
  });
  // Another code is another product.
  expect(await send(row('Luva', { code: 'L-2' }))).toMatchObject({ created: 1 });
});

test('a stock switches its control on, and categories are found or added', async () => {
  const call = await shop.signedIn();
  const rows = [
    row('Meia curta', { category: 'ACESSORIOS', stock: 0 }),
    row('Prancha', { category: 'Ioga', costCents: 20_00 }),
    row('Bloco', { category: 'ioga' }),
  ];
  await call('POST /products/import', { rows });
  const categories = (await call<ProductCategory[]>('GET /categories')).body;
  expect(categories.at(-1)).toMatchObject({ name: 'Ioga', productsCount: 2 });

  const find = async (name: string) => {
    const { items } = (await call<PagedList<ProductListItem>>(`GET /products?q=${name}`)).body;
    return (await call<Product>(`GET /products/${items[0]?.id}`)).body;
  };
  expect(await find('Meia%20curta')).toMatchObject({
    categoryName: 'Acessórios',
    manageStock: true,
  });
  expect(await find('Prancha')).toMatchObject({ costCents: 20_00, manageStock: false });
});

test('one row beyond the limits refuses them all', async () => {
  const call = await shop.signedIn();
  const rows = [row('Apito'), row('Apito caro', { priceCents: 1_000_000_001 })];
  expect((await call('POST /products/import', { rows })).status).toBe(422);
  expect((await call<PagedList<unknown>>('GET /products?q=apito')).body.total).toBe(0);
});

import type {
  Customer,
  Order,
  PagedList,
  Product,
  ProductCategory,
  ProductImportResult,
  ProductListItem,
} from '@torvi/contracts';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { soldOrders } from '../reports/soldOrders.ts';
import { testShop } from '../testing/testShop.ts';
import { wrongBalances } from '../testing/wrongBalances.ts';
import { products } from './products.ts';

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
    // Spreadsheets write "SEM GTIN" for products without a barcode.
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

  // The same products, now with codes. A later file has "Touca" without its codes again.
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
  // Some files have the barcode in the column for the store's own code.
  expect(await send(row('Corda azul', { code: '7891000000001' }))).toEqual({
    created: 0,
    skipped: [{ row: 0, reason: 'Já cadastrado como “Corda”' }],
  });
  // The same name with another code is another product.
  expect(await send(row('Luva', { code: 'L-2' }))).toMatchObject({ created: 1 });
});

test('each name is read once, however many rows have it', async () => {
  const call = await shop.newShop();
  const find = vi.spyOn(products, 'find');
  onTestFinished(() => find.mockRestore());
  const rows = Array.from({ length: 50 }, (_, index) => row('Camiseta', { code: `C${index}` }));
  expect((await call('POST /products/import', { rows })).body).toMatchObject({ created: 50 });
  // The first query reads the codes of all products.
  expect(find).toHaveBeenCalledTimes(2);
});

test('products without a cost get it from the file, and so do their sales', async () => {
  const owner = await shop.signedIn();
  const add = async (name: string, fields: object = {}) =>
    (await owner<Product>('POST /products', { name, priceCents: 50_00, ...fields })).body.id;
  const costOf = async (id: string) => (await owner<Product>(`GET /products/${id}`)).body.costCents;
  const sizes = {
    code: 'AV',
    options: [{ name: 'Tamanho', values: ['P'] }],
    variants: [{ name: 'P', options: { Tamanho: 'P' }, sku: 'AV-P' }],
  };
  const plain = await add('Viseira');
  const priced = await add('Munhequeira', { costCents: 8_00 });
  const sized = await add('Avental', sizes);
  const payments = [{ method: 'cash', amountCents: 50_00 }];
  const items = [{ productId: plain, quantity: 1 }];
  const sale = (await owner<Order>('POST /orders', { items, payments })).body;

  const rows = [
    row('Viseira', { costCents: 20_00 }),
    row('Munhequeira', { costCents: 9_00 }),
    // The cost of one size isn't saved for the whole product.
    row('Avental P', { code: 'av-p', costCents: 30_00 }),
  ];
  const registrar = await shop.signedInWith(['products.manage']);
  await registrar('POST /products/import', { rows });
  expect(await costOf(plain)).toBeNull();

  const { skipped } = (await owner<ProductImportResult>('POST /products/import', { rows })).body;
  expect(skipped[0]?.reason).toBe('Já cadastrado como “Viseira”, que recebeu o custo');
  expect([await costOf(plain), await costOf(priced), await costOf(sized)]).toEqual([
    20_00,
    8_00,
    null,
  ]);
  expect(soldOrders.get(shop.api.db, sale.id)?.costCents).toBe(20_00);

  await owner('POST /products/import', {
    rows: [row('Avental', { code: 'AV', costCents: 31_00 })],
  });
  expect(await costOf(sized)).toBe(31_00);
});

test('pieces that were promised before the file brought the stock are taken off it', async () => {
  const call = await shop.signedIn();
  const { id } = (await call<Product>('POST /products', row('Polaina'))).body;
  const customerId = (await call<Customer>('POST /customers', { name: 'Rosa Lima' })).body.id;
  const items = [{ productId: id, quantity: 1 }];
  const order = (await call<Order>('POST /orders', { items, complete: false })).body;
  await call(`POST /orders/${order.id}/status`, { status: 'confirmed' });
  const lent = (await call<Order>('POST /orders', { items, conditional: {}, customerId })).body;
  const stock = async () => (await call<Product>(`GET /products/${id}`)).body.stock;

  // The lent piece wasn't in the store when the stock was counted, so only the ordered one is subtracted.
  for (const _ of ['the file', 'the same file again']) {
    await call('POST /products/import', { rows: [row('Polaina', { stock: 2 })] });
    expect(await stock()).toBe(1);
  }
  await call(`POST /orders/${order.id}/cancel`, {});
  await call(`POST /orders/${lent.id}/cancel`, {});
  expect(await stock()).toBe(3);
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

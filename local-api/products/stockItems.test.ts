/*
 * Checks the stock list, its totals, the pieces set aside for orders and the messages about
 * shortage. Most tests create products through the endpoints and read the results back the same
 * way. The one about messages calls `moveStock` directly, with an outbox of its own for each
 * movement, to see which of them publishes an event. All tests share one shop, so totals are
 * compared with a summary taken earlier in the same test instead of fixed numbers.
 */
import {
  type NotificationList,
  type Order,
  type OrderedPieces,
  type PagedList,
  type Product,
  type StockItem,
  type StockSummary,
  sumOf,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { Outbox } from '../server/outbox.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { moveStock } from './stock.ts';

const shop = testShop();
/**
 * The large page size is meant to bring all lines at once, because the tests add them up or look
 * at the last ones.
 */
const itemsOf = async (call: Device, query: string) =>
  (await call<PagedList<StockItem>>(`GET /stock/items?pageSize=500&${query}`)).body.items;

test('every variant has a line, its status and the minimum that applies', async () => {
  const call = await shop.signedIn();
  const { body } = await call<Product>('POST /products', {
    name: 'Saia plissada',
    priceCents: 100_00,
    promoPriceCents: 80_00,
    costCents: 40_00,
    manageStock: true,
    minStock: 3,
    variants: [
      { name: 'P', stock: 3 },
      { name: 'M', stock: 3, minStock: 1, priceCents: 120_00 },
      { name: 'G' },
    ],
  });
  const items = await itemsOf(call, 'q=saia%20plissada');
  const shared = { productId: body.id, name: 'Saia plissada', costCents: 40_00 };
  // P and M both have 3 pieces. P falls under the product's minimum of 3, and reaching the minimum
  // is already `low`; M has its own minimum of 1 and is fine. M's own price of 120_00 also takes
  // the place of the product's promotion, so it is charged in full.
  expect(items).toMatchObject([
    {
      ...shared,
      variantName: 'P',
      status: 'low',
      stock: 3,
      minStock: 3,
      priceCents: 100_00,
      chargedPriceCents: 80_00,
    },
    {
      ...shared,
      variantName: 'M',
      status: 'in_stock',
      stock: 3,
      minStock: 1,
      priceCents: 120_00,
      chargedPriceCents: 120_00,
    },
    { ...shared, variantName: 'G', status: 'out', stock: 0, minStock: 3 },
  ]);
});

test('pieces of an order lie beside the balance until somebody packs them', async () => {
  const call = await shop.signedIn();
  const sizes = [{ name: 'P', stock: 5 }, { name: 'M' }];
  const dress = { name: 'Vestido', priceCents: 100_00, manageStock: true, variants: sizes };
  const { id: productId, variants } = (await call<Product>('POST /products', dress)).body;
  const [small, medium] = variants.map(({ id }) => id);
  const ordered = () => call<OrderedPieces[]>(`GET /products/${productId}/ordered-pieces`);
  const items = [
    { productId, variantId: small, quantity: 2 },
    // This size has no stock.
    { productId, variantId: medium, quantity: 1 },
  ];
  // The order is created open and confirmed in a separate step, so that its pieces are promised
  // but not yet packed.
  const order = (await call<Order>('POST /orders', { items, complete: false })).body;
  await call(`POST /orders/${order.id}/status`, { status: 'confirmed' });
  // P is listed with the 2 ordered pieces, not with its balance of 5. M is left out although one
  // was ordered.
  expect((await ordered()).body).toEqual([{ variantId: small, quantity: 2 }]);
  await call(`POST /orders/${order.id}/status`, { status: 'ready' });
  expect((await ordered()).body).toEqual([]);
});

test('the totals are those of the lines', async () => {
  const call = await shop.signedIn();
  const summary = async () => (await call<StockSummary>('GET /stock/summary')).body;
  const before = await summary();
  // Lines that are `in_stock` or `low` are together those with a counted stock above zero, the
  // same ones the summary adds up.
  const items = await itemsOf(call, 'filter=in_stock');
  const low = await itemsOf(call, 'filter=low');
  const held = [...items, ...low];
  const total = (amountOf: (item: StockItem) => number) =>
    held.reduce((sum, item) => sum + amountOf(item), 0);
  // Each line is rounded before it is added, as fractions are possible: 0.333 kg at 9_99 makes 333
  // cents, not 332.667. The value is based on the list price, even where a promotion applies.
  expect(before).toEqual({
    totalValueCents: total(({ stock, priceCents }) => Math.round(stock * priceCents)),
    totalCostCents: total(({ stock, costCents }) => Math.round(stock * (costCents ?? 0))),
    // Goods sold by weight or length count as one piece each.
    itemsInStock: total(({ stock, unit }) => (['kg', 'm'].includes(unit) ? 1 : stock)),
    unmanagedCount: (await itemsOf(call, 'filter=unmanaged')).length,
    lowStockCount: low.length,
    outOfStockCount: (await itemsOf(call, 'filter=out')).length,
  });

  // A negative stock doesn't reduce the total value.
  const product = { name: 'Faixa', priceCents: 10_00, costCents: 4_00, manageStock: true };
  const { id } = (await call<Product>('POST /products', product)).body;
  // The product starts with no stock, so this leaves -4 pieces. Counted in, they would take 40_00
  // off the value and 16_00 off the cost. Instead, the item just adds one to those that are out of
  // stock.
  await call(`POST /products/${id}/stock-movements`, { type: 'exit', quantity: 4 });
  expect(await summary()).toEqual({ ...before, outOfStockCount: before.outOfStockCount + 1 });

  const [titles = [], ...rows] = (await call<string>('GET /exports/stock?format=csv')).body
    .split('\r\n')
    .map((row) => row.split(';'));
  // Removing everything but digits turns an amount such as 1.234,50 into 123450 cents. Empty or
  // missing cells count as 0. The minus sign is lost too, so a negative amount in the file would
  // raise the sum and fail the comparison.
  const exported = (title: string) =>
    sumOf(rows, (row) => Number((row[titles.indexOf(title)] ?? '').replace(/\D/g, '')));
  expect([exported('Valor em estoque'), exported('Custo em estoque')]).toEqual([
    before.totalValueCents,
    before.totalCostCents,
  ]);
});

test('lines without a balance come last, however stock is sorted', async () => {
  const call = await shop.signedIn();
  const isCounted = (items: StockItem[]) => items.map(({ manageStock }) => manageStock);
  for (const sort of ['stock_asc', 'stock_desc', 'value_desc']) {
    // The last three lines show the border: one counted item, then the two without a balance.
    // Another product without stock control in the shop's data would change this pattern.
    expect(isCounted(await itemsOf(call, `sort=${sort}`)).slice(-3)).toEqual([true, false, false]);
  }
});

test('the team has one message about a piece that runs short, and none if it has no minimum', async () => {
  const call = await shop.signedIn();
  const product = { name: 'Toalha', priceCents: 10_00, manageStock: true, minStock: 3 };
  const variants = [{ name: 'Azul', stock: 9 }];
  const { body } = await call<Product>('POST /products', { ...product, variants });
  const move = { productId: body.id, variantId: body.variants[0]?.id ?? null };
  // A new outbox for every movement, so that the result tells about this one alone. The quantity
  // is negated: a positive argument removes pieces, a negative one puts them back.
  const take = (quantity: number) => {
    const outbox = new Outbox();
    moveStock({ db: shop.api.db, outbox }, { ...move, type: 'sale', quantity: -quantity });
    return outbox.events.some(({ name }) => name === 'stock.low');
  };
  // The movements build on each other, starting from 9 pieces with a minimum of 3. The balance
  // goes 4, 3, 2, 0, -1, 1. An event comes at 3, where the status becomes `low`, and at 0, where
  // it becomes `out`. The last step ends at `low` again, but the stock is rising, so nobody is
  // told.
  expect([5, 1, 1, 2, 1, -2].map(take)).toEqual([false, true, false, true, false, false]);

  // When the stock runs out again, the message is renewed, also after a movement by hand.
  const loss = { type: 'loss', quantity: 1 };
  // The balance was 1 after the pieces came back, so this loss brings it to 0 and the status from
  // `low` to `out` once more.
  await call(`POST /products/${body.id}/stock-movements`, { ...move, ...loss });
  // The mat also runs out, from 1 to 0, but without a minimum `tellOfShortage` updates the open
  // pages and sends no notification.
  const mat = { ...product, name: 'Tapete', minStock: null, initialStock: 1 };
  const { id } = (await call<Product>('POST /products', mat)).body;
  await call(`POST /products/${id}/stock-movements`, loss);
  const { items } = (await call<NotificationList>('GET /notifications')).body;
  // Other items of the shop may have messages as well, so just the two products of this test are
  // looked at.
  const titles = items.map(({ title }) => title).filter((title) => /Toalha|Tapete/.test(title));
  // The towel fell short several times and still has a single message, with the latest state.
  expect(titles).toEqual(['Toalha (Azul) esgotou']);
});

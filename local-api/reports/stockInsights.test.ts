/*
 * Checks the stock reports through the API of a test shop, against figures worked out by hand. The
 * first test stages one product for each case, such as sold out, long unsold, canceled or on
 * order, and then reads the report for several periods. Sales made through the API happen now, so
 * older entries and sales are dated back directly in the data. The order of steps matters: granola
 * is added only after the main checks, because it changes their totals. The second test compares
 * what readers with different rights get.
 */
import type {
  Order,
  Product,
  Purchase,
  StockCoverageReport,
  StockInsightsReport,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { moveStock } from '../products/stock.ts';
import { daysAgo, testShop } from '../testing/testShop.ts';
import { soldOrders } from './soldOrders.ts';

const shop = testShop();

test('the stock figures of a small shop are those worked out by hand', async () => {
  const call = await shop.newShop();
  const add = async (name: string, priceCents: number, more: object) =>
    (await call<Product>('POST /products', { name, priceCents, manageStock: true, ...more })).body;
  // `size` is the id of a variant, not its name. The payment covers the full price, and the
  // returned order id lets the test move or cancel the sale later.
  const sell = async ({ id: productId, priceCents }: Product, quantity: number, size?: string) => {
    const sale = {
      items: [{ productId, variantId: size, quantity }],
      payments: [{ method: 'pix', amountCents: priceCents * quantity }],
    };
    return (await call<Order>('POST /orders', sale)).body.id;
  };
  const read = async (days: number) =>
    (await call<StockInsightsReport>(`GET /reports/stock-insights?days=${days}`)).body;

  const shirt = await add('Camiseta', 50_00, {
    options: [{ name: 'Tamanho', values: ['GG', 'M'] }],
    variants: [
      { name: 'GG', options: { Tamanho: 'GG' }, stock: 10 },
      { name: 'M', options: { Tamanho: 'M' }, stock: 4 },
    ],
  });
  const medium = shirt.variants.find(({ name }) => name === 'M')?.id;
  // Leaves 1 of 4 pieces in M, while GG stays unsold.
  await sell(shirt, 3, medium);
  // Sells two caps although none is in stock.
  const cap = await add('Boné', 30_00, { initialStock: 0 });
  await sell(cap, 2);

  // Creates a product whose stock arrived 100 days ago, longer than any period read below. Without
  // the earlier date, it would be too new to count as unsold for that long.
  const old = async (name: string, priceCents: number, costCents: number, quantity: number) => {
    const product = await add(name, priceCents, { costCents });
    const createdAt = daysAgo(100);
    moveStock(shop.api, { productId: product.id, type: 'entry', quantity, createdAt });
    return product;
  };
  const bag = await old('Bolsa', 120_00, 60_00, 6);
  // Moves the sale to 70 days ago, so it lies outside a period of 60 days but inside one of 90.
  // The bag's stock is 5 either way.
  soldOrders.change(shop.api.db, await sell(bag, 1), { soldAt: daysAgo(70) });
  const belt = await old('Cinto', 40_00, 10_00, 2);
  // The canceled sale must leave no trace: the belt is back at 2 pieces and counts as never sold.
  await call(`POST /orders/${await sell(belt, 1)}/cancel`);
  // One colour was sold; the other one hasn't been sold since it arrived.
  const sock = await add('Meia', 15_00, {
    options: [{ name: 'Cor', values: ['Azul', 'Rosa'] }],
    variants: [
      { name: 'Azul', options: { Cor: 'Azul' } },
      { name: 'Rosa', options: { Cor: 'Rosa' } },
    ],
  });
  for (const { id: variantId } of sock.variants) {
    const came = { productId: sock.id, variantId, type: 'entry', quantity: 4 } as const;
    moveStock(shop.api, { ...came, createdAt: daysAgo(100) });
  }
  await sell(sock, 1, sock.variants[0]?.id);
  await add('Sem controle', 10_00, { manageStock: false });

  // Confirmed but not received, so the stock of M stays at 1. The 9 pieces still lower the
  // suggestion: 3 / 7 × 37 is about 16, minus 1 in stock and 9 on order leaves 6.
  const ordered = { description: 'Camiseta M', quantity: 9, unitCostCents: 20_00 };
  const items = [{ ...ordered, productId: shirt.id, variantId: medium }];
  const { id } = (await call<Purchase>('POST /purchases', { items })).body;
  await call(`POST /purchases/${id}/confirm`);

  const report = await read(60);
  // Units, value and cost must agree with the other report's idle stock; the number of products is
  // left out of that comparison.
  const { products: _, ...money } = report.stalledTotals;
  const forecast = (await call<StockCoverageReport>('GET /intelligence/stock')).body;
  expect(forecast.idle).toMatchObject({ days: 60, ...money });
  // The sock has no cost, so it adds to units and value only: the cost is 300_00 + 20_00.
  expect(report.stalledTotals).toEqual({
    products: 3,
    units: 5 + 2 + 4,
    valueCents: 5 * 120_00 + 2 * 40_00 + 4 * 15_00,
    costCents: 5 * 60_00 + 2 * 10_00,
  });
  expect(report.stalled).toMatchObject([
    { name: 'Bolsa', daysWithoutSale: 70, stock: 5, stockValueCents: 600_00 },
    { name: 'Cinto', daysWithoutSale: null, stock: 2, stockValueCents: 80_00 },
    { name: 'Meia', variantNames: ['Rosa'], daysWithoutSale: null, stock: 4 },
  ]);
  // Share of sold pieces in sold plus remaining ones: 3 / (3 + 1) is 75 percent.
  expect(report.bySize).toEqual([
    { size: 'M', soldQty: 3, stock: 1, sellThroughPercent: 75 },
    { size: 'GG', soldQty: 0, stock: 10, sellThroughPercent: 0 },
  ]);
  // Products on sale for only one day count as if it had been a week: 2 / 7 and 3 / 7 pieces a day, for 37 days, minus
  // the stock and what is on order.
  expect(report.restock).toMatchObject([
    { name: 'Boné', variantName: null, dailyAvg: 0.2857, stock: 0, suggestedQty: 11 },
    { name: 'Camiseta', variantName: 'M', dailyAvg: 0.4286, stock: 1, suggestedQty: 16 - 1 - 9 },
  ]);
  // Reduces both reports to names and positive quantities, since their items differ in other
  // fields.
  const suggestions = (items: readonly { name: string; suggestedQty: number }[]) =>
    items.flatMap(({ name, suggestedQty }) => (suggestedQty > 0 ? [[name, suggestedQty]] : []));
  expect(suggestions((await read(30)).restock)).toEqual(suggestions(forecast.items));
  // Blue socks sold 1 piece in 60 days, so the remaining 3 last 180 days. Shirts in M sold 3 in an
  // assumed week, so 1 piece lasts about 2 days. Without a sale in the period there is no pace,
  // hence null, whereas sold-out caps have 0 days left.
  expect(report.turnover).toEqual([
    { name: 'Camiseta', variantName: 'M', ...sold(3, 1, 75), daysOfStock: 2 },
    { name: 'Boné', variantName: null, ...sold(2, 0, 100), daysOfStock: 0 },
    { name: 'Meia', variantName: 'Azul', ...sold(1, 3, 25), daysOfStock: 180 },
    { name: 'Bolsa', variantName: null, ...sold(0, 5, 0), daysOfStock: null },
    { name: 'Camiseta', variantName: 'GG', ...sold(0, 10, 0), daysOfStock: null },
    { name: 'Cinto', variantName: null, ...sold(0, 2, 0), daysOfStock: null },
    { name: 'Meia', variantName: 'Rosa', ...sold(0, 4, 0), daysOfStock: null },
  ]);

  // Kilos can't be added to pieces, so this product counts as one piece.
  const granola = await add('Granola', 10_00, { unit: 'kg' });
  const sack = { productId: granola.id, type: 'entry', quantity: 2.5 } as const;
  moveStock(shop.api, { ...sack, createdAt: daysAgo(80) });
  const weighed = await read(60);
  expect(weighed.stalledTotals).toMatchObject({ products: 4, units: 11 + 1 });
  expect(weighed.stalled.at(-1)).toMatchObject({ name: 'Granola', stock: 2.5, unit: 'kg' });

  // Over 90 days, the bag drops out because of its sale 70 days ago, and granola because it
  // arrived only 80 days ago.
  expect((await read(90)).stalled.map(({ name }) => name)).toEqual(['Cinto', 'Meia']);
  // Not every number of days is accepted: 45 is refused, unlike the 30, 60 and 90 used above.
  expect(await call('GET /reports/stock-insights?days=45')).toMatchObject({ status: 422 });
});

/**
 * Declared after the test that uses it. That works because the test's body runs only once the
 * whole module has been evaluated.
 */
const sold = (soldQty: number, stock: number, sellThroughPercent: number) => ({
  soldQty,
  stock,
  sellThroughPercent,
});

test('who may not see costs learns what lies still, not what it had cost', async () => {
  const owner = await shop.signedIn();
  const seller = await shop.signedIn('vendas@loja.example');
  const address = 'GET /reports/stock-insights';
  expect((await seller(address)).status).toBe(403);

  const analyst = await shop.signedInWith(['reports.view']);
  const newcomer = { name: 'Chapéu', priceCents: 80_00, costCents: 30_00, initialStock: 3 };
  await owner('POST /products', { ...newcomer, manageStock: true });
  const { stalledTotals } = (await analyst<StockInsightsReport>(address)).body;
  const { costCents, ...rest } = (await owner<StockInsightsReport>(address)).body.stalledTotals;
  // Makes sure that there is a cost to hide; otherwise the next check would prove little.
  expect(costCents).toBeGreaterThanOrEqual(90_00);
  // Apart from the cost, the analyst must get exactly the owner's totals.
  expect(stalledTotals).toEqual({ ...rest, costCents: null });
});

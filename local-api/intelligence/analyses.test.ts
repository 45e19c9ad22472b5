/*
 * Checks the product matrix, profit ranking and product pairs against results worked out by hand,
 * mostly through the API of a test shop. Sales are made through the API and then moved into the
 * past by changing soldOrders directly, which puts them into the period analysed or the one
 * before. The first test is one long story: prices, units and sales change step by step, and each
 * expectation depends on the steps before it. The others cover new stores, very large orders, the
 * limits of a trend and users who may not see costs.
 */
import type {
  Company,
  Order,
  PagedList,
  Product,
  ProductMatrix,
  ProductPairs,
  ProductsReport,
  ProfitRanking,
  SalesReport,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { soldOrders } from '../reports/soldOrders.ts';
import { stores } from '../stores/stores.ts';
import { daysAgo, testShop } from '../testing/testShop.ts';
import { trendOf } from './productMatrix.ts';

const shop = testShop();

/**
 * Jaqueta and Bolsa start without a cost. Jaqueta gets one after its sales, Bolsa stays without,
 * so that both cases are covered.
 */
const goods = {
  Legging: { priceCents: 100_00, costCents: 40_00 },
  Meia: { priceCents: 20_00, costCents: 14_00 },
  Jaqueta: { priceCents: 200_00 },
  // Sold by weight. Kilos can't be compared with pieces, so all products are compared by their number of sales.
  Granola: { priceCents: 100_00, costCents: 70_00, unit: 'kg' },
  Bolsa: { priceCents: 80_00 },
  Cinto: { priceCents: 40_00, costCents: 10_00 },
  Luva: { priceCents: 30_00, costCents: 12_00 },
};
type Goods = keyof typeof goods;
type Basket = { [Name in Goods]?: number };

/** Contents of the sales, each with the number of times that it is sold. */
const sold: [number, Basket][] = [
  [5, { Legging: 2, Meia: 8 }],
  [5, { Legging: 4 }],
  [4, { Jaqueta: 1 }],
  [1, { Jaqueta: 1, Cinto: 5 }],
  [1, { Cinto: 5 }],
  [5, { Granola: 0.5, Bolsa: 2 }],
];
/**
 * The basis for the trends: Legging goes from 20 to 30 pieces (up 50%), Meia from 38 to 40 (5.3%),
 * Jaqueta from 10 to 5 (down 50%). Granola is absent and thus counts as new.
 */
const soldBefore: Basket = { Legging: 20, Meia: 38, Jaqueta: 10 };

test('the analyses of a small shop are those worked out by hand', async () => {
  const call = await shop.newShop();
  const { db } = shop.api;
  const { id: storeId } = (await call<Company>('GET /company')).body;
  // Tax and card fee together take 10% of the price. Legging therefore earns 100 - 40 - 10 = 50
  // per piece, a margin of 50%.
  stores.change(db, storeId, {
    createdAt: daysAgo(50),
    settings: { pricing: { taxPercent: 6, cardFeePercent: 4 } },
  });

  const ids = new Map<string, string>();
  for (const [name, prices] of Object.entries(goods)) {
    ids.set(name, (await call<Product>('POST /products', { name, ...prices })).body.id);
  }
  // The payment must match the basket, so it is added up from the same prices. Returns the id of
  // the order, with which the sale can later be redated or cancelled.
  const sell = async (basket: Basket) => {
    const lines = Object.entries(basket) as [Goods, number][];
    const amountCents = lines.reduce((sum, [name, qty]) => sum + qty * goods[name].priceCents, 0);
    const items = lines.map(([name, quantity]) => ({ productId: ids.get(name), quantity }));
    const sale = { items, payments: [{ method: 'pix', amountCents }] };
    return (await call<Order>('POST /orders', sale)).body.id;
  };
  const firstSale = await sell(soldBefore);
  // A new store's first sale is analysed at once, not only the next night.
  const pairsOfFirst = (await call<ProductPairs>('GET /intelligence/affinities')).body;
  expect(pairsOfFirst).toMatchObject({ totalOrders: 1, source: 'live' });
  let lastSale = '';
  for (const [times, basket] of sold) {
    for (let time = 0; time < times; time++) lastSale = await sell(basket);
  }
  // The jacket had no cost yet when it was sold.
  await call(`PATCH /products/${ids.get('Jaqueta')}`, { costCents: 60_00 });
  // Moves the sale into the earlier period. This must come after the check of the first sale
  // above, which needs it to be recent.
  soldOrders.change(db, firstSale, { soldAt: daysAgo(40) });
  // Without an older sale, the store would be too new to compare.
  soldOrders.change(db, await sell({ Luva: 1 }), { soldAt: daysAgo(100) });

  // With sales from past days the store no longer counts as new, so its analysis would end before
  // today. The recalculation brings in the sales just made.
  await call('POST /intelligence/refresh');
  const matrix = (await call<ProductMatrix>('GET /intelligence/matrix')).body;
  // The margin cutoff is the plain average of the four margins: (50 + 60 + 20 + 20) / 4 = 37.5. An
  // equal share for four products would be 25%, and the popularity cutoff is 70% of that, 17.5.
  expect(matrix).toMatchObject({
    chargesPercent: 10,
    cutoffs: { eligibleCount: 4, popularityPercent: 17.5, marginPercent: 37.5 },
    counts: { estrela: 2, carro_chefe: 2, joia_escondida: 0, encalhe: 0, waiting: 2 },
    comparesSales: true,
    source: 'live',
  });
  // Shares are by number of sales: 10 + 5 + 5 + 5 = 25, of which Legging has 10, or 40%. Profit is
  // by quantity: 30 leggings at 50 make 1500, and 2.5 kg of Granola at 20 make 50.
  expect(
    matrix.items.map((item) => [
      ...[item.name, item.class, item.sharePercent, item.orders, item.avgPriceCents],
      ...[item.marginPercent, item.profitCents, item.trend, item.trendPercent],
    ]),
  ).toEqual([
    ['Legging', 'estrela', 40, 10, 100_00, 50, 1500_00, 'up', 50],
    ['Jaqueta', 'estrela', 20, 5, 200_00, 60, 600_00, 'down', -50],
    ['Meia', 'carro_chefe', 20, 5, 20_00, 20, 160_00, 'stable', 5.3],
    ['Granola', 'carro_chefe', 20, 5, 100_00, 20, 50_00, 'new', null],
  ]);
  // Bolsa has enough sales but no cost, Cinto has a cost but only 2 sales. Luva isn't listed here,
  // because its one sale is 100 days old.
  expect(matrix.waiting.map(({ name, orders, reason }) => [name, orders, reason])).toEqual([
    ['Bolsa', 5, 'sem_custo'],
    ['Cinto', 2, 'poucos_pedidos'],
  ]);

  const ranking = (await call<ProfitRanking>('GET /intelligence/ranking')).body;
  expect(ranking.items.map(({ name, score, reason }) => [name, score, reason])).toEqual([
    ['Legging', 100, null],
    ['Jaqueta', 44, null],
    ['Meia', 26.4, null],
    ['Granola', 22, null],
    ['Bolsa', null, 'sem_custo'],
    ['Cinto', null, 'poucos_pedidos'],
    ['Luva', null, 'sem_venda'],
  ]);
  expect(ranking.items.at(-1)).toMatchObject({ marginPercent: null, profitCents: null });
  const best = (await call<ProfitRanking>('GET /intelligence/ranking?limit=2')).body;
  // The limit shortens the list but not the counts, which still cover all 7 products.
  expect(best).toMatchObject({ items: { length: 2 }, counts: { withScore: 4, withoutScore: 3 } });

  // Now that no product is sold by weight, pieces are compared: 30, 5, 40 and 2.5 of 77.5.
  await call(`PATCH /products/${ids.get('Granola')}`, { unit: 'un' });
  await call('POST /intelligence/refresh');
  const byPiece = (await call<ProductMatrix>('GET /intelligence/matrix')).body;
  // The rows are Legging, Jaqueta, Meia and Granola, as before. Jaqueta and Granola fall below the
  // popularity cutoff of 17.5% and change class, while their margins keep them apart: 60% against
  // 20%.
  expect(byPiece.items.map((item) => [item.class, item.sharePercent])).toEqual([
    ['estrela', 38.7097],
    ['joia_escondida', 6.4516],
    ['carro_chefe', 51.6129],
    ['encalhe', 3.2258],
  ]);

  // Cinto has too few sales for a score, yet leads by margin: 40 - 10 - 4 = 26 of 40 is 65%, ahead
  // of Jaqueta's 60%.
  const dearest = (await call<ProfitRanking>('GET /intelligence/ranking?sort=margem&limit=1')).body;
  expect(dearest.items).toMatchObject([{ name: 'Cinto' }]);

  const pairs = (await call<ProductPairs>('GET /intelligence/affinities?days=30')).body;
  // Jaqueta and Cinto were sold together only once, which isn't enough for a pair.
  expect(pairs).toMatchObject({ totalOrders: 21, pairsCount: 2 });
  const strongest = 'GET /intelligence/affinities?days=30&sort=fortes&limit=1';
  expect((await call<ProductPairs>(strongest)).body).toMatchObject({
    pairsCount: 2,
    items: [{ lift: 4.2 }],
  });
  // Keyed by name, so that the test doesn't depend on which product of a pair is `a` and which is
  // `b`.
  const shareWith = ({ a, b, confidenceAB, confidenceBA }: ProductPairs['items'][number]) => ({
    [a.name]: confidenceAB,
    [b.name]: confidenceBA,
  });
  // Lift compares the joint sales with those expected by chance. Granola and Bolsa: 5 × 21 / (5 ×
  // 5) = 4.2. Legging and Meia: 5 × 21 / (10 × 5) = 2.1. Legging is in 10 sales, 5 of them with
  // Meia, hence 50%.
  expect(pairs.items.map((pair) => [shareWith(pair), pair.lift, pair.orders])).toEqual([
    [{ Granola: 100, Bolsa: 100 }, 4.2, 5],
    [{ Legging: 50, Meia: 100 }, 2.1, 5],
  ]);

  const report = (await call<ProductsReport>('GET /reports/products?period=30d&limit=50')).body;
  const revenueOf = (items: { name: string; revenueCents: number }[]) =>
    Object.fromEntries(items.map(({ name, revenueCents }) => [name, revenueCents]));
  // Report and ranking must agree on revenue. Luva is added with 0 because the ranking also lists
  // products without recent sales.
  expect({ ...revenueOf(report.items), Luva: 0 }).toEqual(revenueOf(ranking.items));

  await call(`POST /orders/${lastSale}/cancel`);
  const pairsLeft = (await call<ProductPairs>('GET /intelligence/affinities?days=30')).body;
  // The cancelled sale was the last one of Granola and Bolsa, so that pair drops to 4 and comes
  // second.
  expect(pairsLeft.items.map(({ orders }) => orders)).toEqual([5, 4]);

  // The analysis must also change when a sale has other products but the same total.
  const [latest] = soldOrders.find(db, { companyId: storeId }, { order: '-soldAt', limit: 1 });
  // Both lines now have the same product, so the sale makes no pair. It still counts as a sale:
  // the total stays at 20 while the pair drops from 4 to 3.
  const gloves = latest?.lines.map((line) => ({ ...line, productId: ids.get('Luva') ?? null }));
  soldOrders.change(db, latest?.id ?? '', { lines: gloves });
  const pairsNow = (await call<ProductPairs>('GET /intelligence/affinities?days=30')).body;
  expect(pairsNow).toMatchObject({ totalOrders: 20, items: [{ orders: 5 }, { orders: 3 }] });

  // All items were returned, and the store kept only the delivery fee.
  soldOrders.change(db, latest?.id ?? '', { lines: [], revenueCents: 12_00 });
  const pairsAtEnd = (await call<ProductPairs>('GET /intelligence/affinities?days=30')).body;
  expect(pairsAtEnd.totalOrders).toBe(19);
});

// Adds one sale per day, going backwards from today: after round 60 the oldest is 59 days old.
// That fills both periods of 30 days exactly, but only an even older sale shows that the store
// already existed before them. So the comparison appears in round 62, with 30 sales against 30.
test('a new store that sells the same each day does not seem to grow', async () => {
  const call = await shop.newShop();
  const cap = { name: 'Boné', priceCents: 50_00, costCents: 20_00 };
  const { id: productId } = (await call<Product>('POST /products', cap)).body;
  // Asks the report and the matrix for the same 30 days, since both must start comparing at the
  // same time.
  const compare = async () => {
    const { previous } = (await call<SalesReport>('GET /reports/sales?period=30d')).body;
    const [item] = (await call<ProductMatrix>('GET /intelligence/matrix?days=30')).body.items;
    return { salesBefore: previous?.salesCount, trend: item?.trend };
  };
  const found: Record<string, object> = {};
  for (let day = 1; day <= 62; day++) {
    const payments = [{ method: 'pix', amountCents: 50_00 }];
    const sale = { items: [{ productId, quantity: 1 }], payments };
    const { id } = (await call<Order>('POST /orders', sale)).body;
    soldOrders.change(shop.api.db, id, { soldAt: daysAgo(day - 1) });
    // From now on, the analysis covers the same days as the report. Without this, its last day depends on the hour.
    if (day === 1) await call('POST /intelligence/refresh');
    if ([32, 60, 62].includes(day)) found[`day ${day}`] = await compare();
  }
  expect(found).toEqual({
    'day 32': { salesBefore: undefined, trend: 'new' },
    'day 60': { salesBefore: undefined, trend: 'new' },
    'day 62': { salesBefore: 30, trend: 'stable' },
  });
});

test('orders with more than 60 products make no pairs', async () => {
  const call = await shop.newShop();
  // At a price of 1 cent each, the amount to pay equals the number of products.
  const rows = Array.from({ length: 61 }, (_, index) => ({ name: `Peça ${index}`, priceCents: 1 }));
  await call('POST /products/import', { rows });
  const { items } = (await call<PagedList<Product>>('GET /products?pageSize=100')).body;
  const pairsAfterSelling = async (count: number) => {
    const sale = {
      items: items.slice(0, count).map(({ id: productId }) => ({ productId, quantity: 1 })),
      payments: [{ method: 'cash', amountCents: count }],
    };
    // Sells the basket twice, because products sold together only once don't make a pair.
    for (const _ of ['first', 'second']) await call('POST /orders', sale);
    return (await call<ProductPairs>('GET /intelligence/affinities')).body.pairsCount;
  };
  expect(await pairsAfterSelling(61)).toBe(0);
  // The two orders of 61 products are still in the store but add nothing, so only the pairs among
  // 60 products remain: 1770. With the larger orders there would be 61 × 60 / 2 = 1830.
  expect(await pairsAfterSelling(60)).toBe((60 * 59) / 2);
});

// A change of exactly 10% is still stable, and 11% in either direction is a trend.
test.each([
  [110, 100, 'stable', 10],
  [111, 100, 'up', 11],
  [89, 100, 'down', -11],
] as const)('%d pieces after %d are %s', (quantity, before, trend, trendPercent) => {
  expect(trendOf(quantity, before)).toEqual({ trend, trendPercent });
});

test('who may not see costs gets the same classes and scores, without what they tell', async () => {
  const owner = await shop.signedIn();
  const seller = await shop.signedIn('vendas@loja.example');
  const [matrix, ranking] = ['GET /intelligence/matrix?days=60', 'GET /intelligence/ranking'];
  expect((await seller(matrix)).status).toBe(403);

  const analyst = await shop.signedInWith(['intelligence.view']);

  const hidden = { marginPercent: null, profitCents: null };
  const full = (await owner<ProductMatrix>(matrix)).body;
  // Guards the comparisons below, which would prove little with an empty list.
  expect(full.items.length).toBeGreaterThan(4);
  // Built from the owner's answer, so any other difference fails the test. The margin cutoff is
  // hidden as well, because it is an average of margins and would tell something about costs.
  expect((await analyst(matrix)).body).toEqual({
    ...full,
    costVisible: false,
    cutoffs: { ...full.cutoffs, marginPercent: null },
    items: full.items.map((item) => ({ ...item, ...hidden })),
  });
  const ranked = (await owner<ProfitRanking>(ranking)).body;
  expect((await analyst(ranking)).body).toEqual({
    ...ranked,
    costVisible: false,
    items: ranked.items.map((item) => ({ ...item, ...hidden })),
  });
});

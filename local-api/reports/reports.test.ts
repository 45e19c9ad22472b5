/*
 * Checks the figures of the reports against amounts worked out by hand, and against what other
 * screens say about the same sales. Most tests send requests as a signed-in member, so sales are
 * recorded and read through the endpoints. A few change stored data directly, to get a past date
 * or an older record, and two call the ranking functions on their own. Tests that need exact sums
 * open a new shop, while those on the prepared shop compare figures with each other. Amounts are
 * in cents, so 50_00 means 50.00.
 */
import type {
  Company,
  Customer,
  CustomersAbcReport,
  DashboardSummary,
  DreReport,
  FinanceSummary,
  IntelligenceAlert,
  Order,
  Product,
  ProductsReport,
  SalesReport,
  SellersReport,
  SessionRecord,
  XrayReport,
} from '@torvi/contracts';
import { addDays, defaultTimeZone, mondayOf, sumOf, todayInZone } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { openDatabase } from '../database/openDatabase.ts';
import { recalculateSalesFigures } from '../orders/keepOrder.ts';
import { orders } from '../orders/orders.ts';
import { stores } from '../stores/stores.ts';
import { daysAgo, testShop } from '../testing/testShop.ts';
import { customersAbc, sellersReport } from './rankings.ts';
import { type SoldOrder, soldOrders } from './soldOrders.ts';

/**
 * Shared by the tests in this file. Sales stay in it from test to test, which is why exact sums
 * need `newShop`.
 */
const shop = testShop();
const today = todayInZone(defaultTimeZone);

test('the figures of a small shop are those worked out by hand', async () => {
  const call = await shop.newShop();
  const add = async (name: string, priceCents: number, costCents: number) =>
    (await call<Product>('POST /products', { name, priceCents, costCents })).body.id;
  const [cap, bag] = [await add('Boné', 50_00, 20_00), await add('Bolsa', 120_00, 60_00)];
  // Pays the full amount by pix, so each of these sales is completed at once. `paidCents` has to
  // match the items less the discount.
  const sell = async (items: object[], paidCents: number, more = {}) =>
    (
      await call<Order>('POST /orders', {
        items,
        payments: [{ method: 'pix', amountCents: paidCents }],
        ...more,
      })
    ).body.id;

  // Two caps at 50_00 make 100_00.
  await sell([{ productId: cap, quantity: 2 }], 100_00);
  // The bag costs 120_00 less a discount of 10_00, so revenue is 110_00. Together with the caps,
  // today has 210_00 in two sales.
  await sell([{ productId: bag, quantity: 1 }], 110_00, {
    discount: { type: 'fixed', value: 10_00 },
  });
  // This sale was completed before it was canceled, so it counts as canceled but adds no revenue,
  // items or payments.
  const mistake = await sell([{ productId: bag, quantity: 5 }], 600_00);
  await call(`POST /orders/${mistake}/cancel`);
  // This order was never completed. It must appear neither among the canceled sales nor among the
  // open orders.
  const givenUp = await call<Order>('POST /orders', {
    complete: false,
    items: [{ productId: cap, quantity: 1 }],
  });
  await call(`POST /orders/${givenUp.body.id}/cancel`);
  // A sale that was made offline on Saturday and sent later still counts for Saturday.
  const { id } = (await call<Company>('GET /company')).body;
  // Makes the shop older than the offline sale of three days ago, which would otherwise lie before
  // the shop existed.
  stores.change(shop.api.db, id, { createdAt: daysAgo(9) });
  // Adds one cap outside today. It must be missing from today's figures and present in those of
  // seven days.
  await call('POST /orders/sync', {
    orders: [
      {
        clientRequestId: crypto.randomUUID(),
        createdOfflineAt: daysAgo(3),
        items: [{ productId: cap, quantity: 1, unitPriceCents: 50_00 }],
        payments: [{ method: 'cash', amountCents: 50_00 }],
      },
    ],
  });

  const home = (await call<DashboardSummary>('GET /reports/dashboard')).body;
  expect(home.today).toEqual({ revenueCents: 210_00, salesCount: 2, avgTicketCents: 105_00 });
  // The order is by revenue, so the single bag comes before the two caps.
  expect(home.topProductsToday).toEqual([
    { name: 'Bolsa', revenueCents: 110_00, quantity: 1, unit: 'un' },
    { name: 'Boné', revenueCents: 100_00, quantity: 2, unit: 'un' },
  ]);
  expect(home).toMatchObject({ hasSales: true, productsCount: 2, openOrdersCount: 0 });

  const report = (await call<SalesReport>('GET /reports/sales?period=today')).body;
  // The costs are 2 × 20_00 for the caps and 60_00 for the bag, so 110_00 of 210_00 is profit, a
  // margin of 52.4 %. Of the two canceled orders, just the completed one is counted.
  expect(report.totals).toEqual({
    revenueCents: 210_00,
    salesCount: 2,
    avgTicketCents: 105_00,
    profitCents: 210_00 - 100_00,
    marginPercent: 52.4,
    withoutCostCents: 0,
    itemsSold: 3,
    discountsCents: 10_00,
    feesCents: 0,
    canceledCount: 1,
  });
  // A single day is split into hours by default, and hours without sales are listed too.
  expect([report.granularity, report.series.length]).toEqual(['hour', 24]);
  expect(report.byPaymentMethod).toMatchObject([{ method: 'pix', amountCents: 210_00, count: 2 }]);

  // Within seven days the offline cap counts as well, 2 + 1 = 3. Sorting by quantity now puts the
  // caps first.
  const products = (await call<ProductsReport>('GET /reports/products?period=7d&sort=quantity'))
    .body;
  expect(products.items.map(({ name, quantity }) => [name, quantity])).toEqual([
    ['Boné', 3],
    ['Bolsa', 1],
  ]);

  const commissionCents = async () =>
    (await call<SellersReport>('GET /reports/sellers?period=today')).body.items[0]?.commissionCents;
  const commission = { defaultCommissionPercent: 5 };
  // Sets a percentage while commissions are off. The percentage alone must not lead to a
  // commission.
  await call('PATCH /company/settings/sales', { commissionEnabled: false, ...commission });
  expect(await commissionCents()).toBe(0);
  // Sends just the switch, so the 5 % saved before has to survive. 5 % of 210_00 is 10_50.
  await call('PATCH /company/settings/sales', { commissionEnabled: true });
  expect(await commissionCents()).toBe(10_50);
});

test('what products sold for adds up to the sale, on screen and in the file', async () => {
  const call = await shop.newShop();
  const names = ['Anel', 'Brinco', 'Colar'];
  // Three items of 20_02 make 60_06, and the discount leaves 50_06. A discount of 10_00 can't be
  // split evenly into three, so this fails if the cents left over by rounding get lost.
  const items = names.map((name) => ({ name, quantity: 2, unitPriceCents: 10_01 }));
  const { id, ...sale } = (
    await call<Order>('POST /orders', {
      items,
      discount: { type: 'fixed', value: 10_00 },
      payments: [{ method: 'pix', amountCents: 50_06 }],
    })
  ).body;
  // Reads the products report and the exported file, checks that both list the same amounts, and
  // returns their sum.
  const soldFor = async () => {
    const report = (await call<ProductsReport>('GET /reports/products?period=today')).body;
    const file = (await call<string>('GET /exports/sales-items?format=csv&period=today')).body;
    const [titles = '', ...lines] = file.trim().split('\r\n');
    // Finds the column by its title, so the test doesn't depend on the order of columns.
    const place = titles.split(';').indexOf('Total');
    // Removing the decimal comma turns an amount such as 16,69 into 1669 cents.
    const inFile = lines.map((line) => Number(line.split(';')[place]?.replace(',', '')));
    // Rows without an amount above zero are left out. Both lists are sorted because their rows may
    // come in a different order. The sort compares numbers as text, which is enough here since
    // both sides do the same.
    expect(inFile.filter((cents) => cents > 0).sort()).toEqual(
      report.items.map(({ revenueCents }) => revenueCents).sort(),
    );
    return sumOf(report.items, ({ revenueCents }) => revenueCents);
  };
  const discountsCents = async () =>
    (await call<SalesReport>('GET /reports/sales?period=today')).body.totals.discountsCents;
  expect([await soldFor(), await discountsCents()]).toEqual([50_06, 10_00]);

  // Returns the first item completely, and with it its part of the discount.
  const returned = [{ orderItemId: sale.items[0]?.id, quantity: 2 }];
  const { body } = await call<Order>(`POST /orders/${id}/returns`, {
    items: returned,
    refund: 'cash',
  });
  // Compares with the refund the server reports, so it doesn't matter which item got the odd cent.
  // What was paid back has to be exactly what is missing from the revenue.
  expect(await soldFor()).toBe(50_06 - (body.refundedCents ?? 0));
  // The returned item carried 3_33 of the discount, so 10_00 - 3_33 = 6_67 remains.
  expect(await discountsCents()).toBe(6_67);
});

test('what was sold without a cost is no profit, on any screen', async () => {
  const call = await shop.newShop();
  // Creates a product for 50_00 and sells it with a discount of 10 %, so each piece brings in
  // 45_00.
  const sell = async (name: string, quantity: number, costCents: number | null) => {
    const goods = { name, priceCents: 50_00, costCents };
    const { id } = (await call<Product>('POST /products', goods)).body;
    await call('POST /orders', {
      items: [{ productId: id, quantity }],
      discount: { type: 'percent', value: 10 },
      payments: [{ method: 'pix', amountCents: quantity * 45_00 }],
    });
  };
  // Collects the profit from the sales report and the products report, and checks on the way that
  // the finance statement names the same revenue without a cost.
  const profits = async () => {
    const { totals } = (await call<SalesReport>('GET /reports/sales?period=today')).body;
    const { items } = (await call<ProductsReport>('GET /reports/products?period=today')).body;
    const { info } = (await call<DreReport>(`GET /finance/dre?from=${today}&to=${today}`)).body;
    const { profitCents, marginPercent, withoutCostCents } = totals;
    expect(info.itemsWithoutCost.revenueCents).toBe(withoutCostCents);
    return {
      all: [withoutCostCents, profitCents, marginPercent],
      ofProducts: items.map((item) => item.profitCents),
    };
  };

  await sell('Brinco', 6, null);
  // Six pieces at 45_00 are 270_00 without a known cost. As nothing else was sold, profit and
  // margin are unknown, which is null and not 0.
  expect(await profits()).toEqual({ all: [270_00, null, null], ofProducts: [null] });
  await sell('Boné', 2, 18_00);
  // Two pieces bring in 90_00 and cost 36_00, so the profit is 54_00. The margin of 60 % refers to
  // those 90_00 and not to the whole revenue of 360_00.
  expect(await profits()).toEqual({ all: [270_00, 54_00, 60], ofProducts: [null, 54_00] });
  // A cost of 0 counts as unknown.
  await sell('Conserto', 1, 0);
  // The sale without a usable cost adds 45_00 to the 270_00 and leaves profit and margin as they
  // were. Products are listed by revenue: 270_00, 90_00, 45_00.
  expect(await profits()).toEqual({ all: [315_00, 54_00, 60], ofProducts: [null, 54_00, null] });
});

test('a missing cost is asked for as long as somebody can enter it', async () => {
  const call = await shop.newShop();
  const add = async (name: string, more = {}) =>
    (await call<Product>('POST /products', { name, priceCents: 10_00, ...more })).body;
  const sizes = { options: [{ name: 'Tamanho', values: ['P', 'M'] }] };
  // Neither size gets a cost, and just the first one is sold below.
  const shirt = await add('Blusa', { ...sizes, variants: [{ name: 'P' }, { name: 'M' }] });
  const [small, medium] = shirt.variants.map(({ id }) => id);
  const [hat, ring] = [await add('Chapéu'), await add('Anel')];
  // The quantities 1, 2, 3 and 4 differ, so each count below shows which items are still included.
  // The last item has no product, so its cost can't be entered anywhere.
  const items = [
    { productId: shirt.id, variantId: small, quantity: 1 },
    { productId: hat.id, quantity: 2 },
    { productId: ring.id, quantity: 3 },
    { name: 'Ajuste', quantity: 4, unitPriceCents: 10_00 },
  ];
  await call('POST /orders', { items, payments: [{ method: 'pix', amountCents: 100_00 }] });

  // Reads the number of pieces without a cost from the finance statement and checks that the other
  // screens agree. The product list counts products and not pieces, so it is just compared on
  // whether anything is missing.
  const asked = async () => {
    const { info } = (await call<DreReport>('GET /finance/dre')).body;
    const { checks } = (await call<XrayReport>('GET /finance/xray')).body;
    const sales = (await call<SalesReport>('GET /reports/sales?period=today')).body;
    const listed = (await call<{ total: number }>('GET /products?missing=cost')).body.total;
    const { count, revenueCents } = info.itemsWithoutCost;
    const check = { count, amountCents: revenueCents, severity: count > 0 ? 'warning' : 'ok' };
    expect(checks.find(({ key }) => key === 'without_cost')).toMatchObject(check);
    expect([sales.missingCostCents, listed > 0]).toEqual([revenueCents, count > 0]);
    // Revenue without a known cost isn't profit, even if nobody can enter the cost any more.
    expect(sales.totals.withoutCostCents).toBeGreaterThanOrEqual(40_00);
    return count;
  };
  // 1 + 2 + 3 pieces. The four of the typed-in item are not asked for.
  expect(await asked()).toBe(6);
  // Deleting the ring takes its three pieces away. The hat is merely inactive, so its cost can
  // still be entered and its two pieces still count, together with the one shirt.
  await call(`DELETE /products/${ring.id}`);
  await call(`PATCH /products/${hat.id}`, { isActive: false });
  expect(await asked()).toBe(3);
  // The cost is entered after the sale, and still the two hats are no longer asked for. One shirt
  // remains.
  await call(`PATCH /products/${hat.id}`, { costCents: 4_00 });
  expect(await asked()).toBe(1);
  // The size that was sold is removed, and the other size gets a cost. So no cost is missing any more.
  await call(`PATCH /products/${shirt.id}`, { variants: [{ id: medium, costCents: 5_00 }] });
  expect(await asked()).toBe(0);
});

// Each case sells three caps at 50_00 and takes some back. `paid` lists what remains in cash and
// by pix. In the part return, 100_00 go back, so cash falls from 110_00 to 10_00. With a delivery,
// 150_00 go back but there is just 119_00 in cash, so the other 31_00 come off the 40_00 paid by
// pix, which leaves 9_00.
test.each([
  { what: 'a swap', back: 3, refund: 'none', soldCents: 150_00, pieces: 3, paid: [110_00, 40_00] },
  {
    what: 'a part return',
    back: 2,
    refund: 'cash',
    soldCents: 50_00,
    pieces: 1,
    paid: [10_00, 40_00],
  },
  { what: 'a full return', back: 3, refund: 'credit', soldCents: 0, pieces: 0 },
  { what: 'a part return of an unpaid sale', back: 2, isUnpaid: true, soldCents: 50_00, pieces: 1 },
  { what: 'a full return of an unpaid sale', back: 3, isUnpaid: true, soldCents: 0, pieces: 0 },
  {
    what: 'a full return but for the delivery',
    back: 3,
    feeCents: 9_00,
    soldCents: 9_00,
    pieces: 0,
    paid: [0, 9_00],
  },
])('after $what every screen says the same of a sale', async (sale) => {
  const { back, refund = 'cash', isUnpaid = false, feeCents = 0 } = sale;
  const { soldCents, pieces, paid = [0, 0] } = sale;
  // A sale of which no piece remains is no longer counted, even if its delivery fee is still
  // revenue.
  const sum = { revenueCents: soldCents, salesCount: pieces > 0 ? 1 : 0 };
  // Returned pieces also take their cost along, and a swap leaves revenue, pieces and cost
  // unchanged.
  const costCents = pieces * 20_00;
  const call = await shop.newShop();
  const post = async <Answer extends object>(address: string, body: object) =>
    (await call<Answer>(`POST ${address}`, body)).body;
  const cap = await post<Product>('/products', {
    name: 'Boné',
    priceCents: 50_00,
    costCents: 20_00,
  });
  const { id: customerId } = await post<Customer>('/customers', { name: 'Ana' });
  // A paid order is split into 40_00 by pix and the rest in cash, including the delivery fee. An
  // unpaid one is left open at first.
  const { id, items } = await post<Order>('/orders', {
    customerId,
    items: [{ productId: cap.id, quantity: 3 }],
    ...(feeCents > 0 && { deliveryType: 'delivery', deliveryFeeCents: feeCents }),
    ...(isUnpaid
      ? { complete: false }
      : {
          payments: [
            { method: 'pix', amountCents: 40_00 },
            { method: 'cash', amountCents: 110_00 + feeCents },
          ],
        }),
  });
  // Completes the order without a payment, so it is a sale although no money came in.
  if (isUnpaid) await post(`/orders/${id}/status`, { status: 'completed' });
  const returned = [{ orderItemId: items[0]?.id, quantity: back }];
  await post(`/orders/${id}/returns`, { items: returned, refund });

  const home = (await call<DashboardSummary>('GET /reports/dashboard')).body;
  expect(home.today).toMatchObject(sum);
  const report = (await call<SalesReport>('GET /reports/sales?period=today')).body;
  // After the part return, one cap remains: 50_00 less a cost of 20_00 is a profit of 30_00.
  expect(report.totals).toMatchObject({
    ...sum,
    profitCents: soldCents - costCents,
    itemsSold: pieces,
  });
  // A method without payments may be missing from the list and counts as 0.
  const paidWith = (method: string) =>
    report.byPaymentMethod.find((each) => each.method === method)?.amountCents ?? 0;
  expect([paidWith('cash'), paidWith('pix')]).toEqual(paid);
  // The shop is new, so its month contains this one sale and must show the same sums as today.
  const month = `month=${today.slice(0, 7)}`;
  const { totals } = (await call<DreReport>(`GET /finance/dre?${month}`)).body;
  expect(totals).toMatchObject({ grossRevenueCents: soldCents, cogsCents: costCents });
  const { sold } = (await call<XrayReport>(`GET /finance/xray?${month}`)).body;
  expect(sold).toMatchObject({ salesCents: soldCents, ordersCount: sum.salesCount });
  const history = (await call<{ summary: object }>('GET /orders?view=sales')).body;
  expect(history.summary).toMatchObject({ salesCount: sum.salesCount, totalCents: soldCents });
  expect((await call<Customer>(`GET /customers/${customerId}`)).body).toMatchObject({
    ordersCount: sum.salesCount,
    totalSpentCents: soldCents,
  });
  // A customer whose goods all came back isn't ranked, not even when the delivery fee remains as
  // revenue.
  const ranking = (await call<CustomersAbcReport>('GET /reports/customers?period=today')).body;
  expect(ranking.items).toHaveLength(sum.salesCount);
});

// The amounts of the prepared shop aren't known here, so the test compares screens with each other
// instead of with fixed numbers.
test('the same figure is the same on every screen', async () => {
  const call = await shop.signedIn();
  const month = today.slice(0, 7);
  const days = `from=${month}-01&to=${today}`;
  const report = (await call<SalesReport>(`GET /reports/sales?period=custom&${days}`)).body;
  const { lines } = (await call<DreReport>(`GET /finance/dre?${days}`)).body;
  const sold = lines[0]?.children?.find(({ key }) => key === 'sales');
  expect(report.totals.revenueCents).toBe(sold?.amountCents);

  const sum = (items: readonly { revenueCents: number }[]) =>
    items.reduce((all, { revenueCents }) => all + revenueCents, 0);
  const sellers = (await call<SellersReport>(`GET /reports/sellers?period=custom&${days}`)).body;
  // Each of these lists splits the same sales in another way. A sale that is missing or counted
  // twice in one of them changes its sum.
  for (const parts of [report.series, report.bySource, report.heatmap, sellers.items]) {
    expect(sum(parts)).toBe(report.totals.revenueCents);
  }
  const money = (await call<FinanceSummary>(`GET /finance/summary?period=custom&${days}`)).body;
  // The series has to reach the last requested day, which a wrongly excluded end would cut off.
  expect(money.series.at(-1)?.date).toBe(today);
});

test('a seller finds at home the sales of her history, and no reports', async () => {
  const [owner, seller] = [await shop.signedIn(), await shop.signedIn('vendas@loja.example')];
  const atHome = async (call: typeof owner) => {
    const { last7Days } = (await call<DashboardSummary>('GET /reports/dashboard')).body;
    return {
      salesCount: sumOf(last7Days, ({ salesCount }) => salesCount),
      totalCents: sumOf(last7Days, ({ revenueCents }) => revenueCents),
    };
  };
  const hers = await atHome(seller);
  // Seven days including today, the same days as `last7Days` at home.
  const week = `from=${addDays(today, -6)}&to=${today}`;
  const history = (await seller<{ summary: object }>(`GET /orders?view=sales&${week}`)).body;
  expect(history.summary).toMatchObject(hers);
  // Shows that her home is really narrowed to her own sales. If she saw all of them, the
  // comparison with her history alone might not reveal it.
  expect(hers.salesCount).toBeLessThan((await atHome(owner)).salesCount);
  expect((await seller('GET /reports/sales')).status).toBe(403);
  const { items } = (await owner<CustomersAbcReport>('GET /reports/customers?period=90d')).body;
  // Nothing ranks before the first customer, so the class must be A. The last cumulative share may
  // differ from 100 by rounding, hence the loose comparison.
  expect(items.at(0)?.abcClass).toBe('A');
  expect(items.at(-1)?.cumulativePercent).toBeCloseTo(100, 0);
});

test('home keeps from a member what her rights hide elsewhere', async () => {
  // This member may record sales but has no right to see finances or what customers owe.
  const [owner, seller] = [await shop.signedIn(), await shop.signedInWith(['sales.create'])];

  const read = async (call: typeof owner) => {
    const { items } = (await call<{ items: IntelligenceAlert[] }>('GET /intelligence/alerts')).body;
    const { fiadoOutstandingCents } = (await call<DashboardSummary>('GET /reports/dashboard')).body;
    // Alerts about bills are recognised by their link into the finance pages.
    const hasBills = items.some(({ link }) => link.startsWith('/financas'));
    return { hasBills, owesMoney: fiadoOutstandingCents > 0 };
  };
  // The owner has to see both first. Otherwise the seller's result could simply mean that there
  // are no bills or debts.
  expect(await read(owner)).toEqual({ hasBills: true, owesMoney: true });
  expect(await read(seller)).toEqual({ hasBills: false, owesMoney: false });
});

test('customers who bought the same split by their number', () => {
  // All customers are equal, so the class depends on the position alone. The whole is 10,000_00:
  // the first 800 customers start below 8,000_00, the next 150 below 9,500_00, and 50 are left for
  // C.
  const sales = Array.from({ length: 1_000 }, (_, index) => ({
    customerId: `c${index}`,
    revenueCents: 10_00,
    salesCount: 1,
  }));
  const buyer = () => ({ name: 'Ana', phone: null });
  const asked = { metric: 'revenue', limit: 200 } as const;
  const { items, summary } = customersAbc(sales, asked, buyer);
  // The limit shortens the list but not the summary, which still counts all 1,000.
  expect(items).toHaveLength(200);
  expect(summary).toEqual({ A: 800, B: 150, C: 50 });
  // The C customers rank far beyond the limit of 200, so this works just if the class is filtered
  // first.
  const last = customersAbc(sales, { ...asked, abcClass: 'C' }, buyer);
  expect(last).toMatchObject({ summary, items: { length: 50 } });
  // Sorting keeps equal customers in their given order, so the first of class C is the one at
  // index 950.
  expect(last.items[0]).toMatchObject({ abcClass: 'C', customerId: 'c950' });
});

test('a seller who changed her name stays one, under the latest', () => {
  const db = openDatabase('memory');
  const figures = { quantity: 1, revenueCents: 10_00, costCents: 0 };
  const cap = { productId: null, variantId: null, name: 'Boné', unit: 'un', ...figures };
  // Writes a sold order straight into the database. Name and day form the id, so each pair may be
  // used once, and `day` must have a single digit to give a valid date.
  const sell = (sellerId: string | null, sellerName: string, day: number) =>
    soldOrders.put(db, {
      id: `${sellerName} ${day}`,
      companyId: 'ours',
      soldAt: `2026-03-0${day}T12:00:00.000Z`,
      createdAt: `2026-03-0${day}T12:00:00.000Z`,
      ...{
        sellerId,
        sellerName,
        recordedById: null,
        customerId: null,
        source: 'pos',
        payments: [],
      },
      ...{ revenueCents: 10_00, costCents: 0, discountsCents: 0, lines: [cap] },
    });
  // She changes her name and then changes it back. This gives two rows for three sales, and the
  // name of the third day has to win.
  sell('bia', 'Bia Souza', 1);
  sell('bia', 'Bia Alves', 2);
  sell('bia', 'Bia Souza', 3);
  // A sale without a seller id must stay on its own under its recorded name.
  sell(null, 'Caixa', 4);
  const { items } = sellersReport(db, { companyId: 'ours' }, () => 0);
  // The merged seller has 30_00 and therefore comes before the single sale of 10_00.
  expect(items.map(({ name, salesCount }) => [name, salesCount])).toEqual([
    ['Bia Souza', 3],
    ['Caixa', 1],
  ]);
});

// Each address ends in a question mark or an ampersand, so that the period can be appended
// directly.
test.each([
  '/reports/sales?granularity=hour&',
  '/reports/products?',
  '/finance/summary?',
  '/payments/charges?',
  '/exports/sales?',
])('%s reads five years, and no more', async (address) => {
  const owner = await shop.signedIn();
  const statusOf = async (from: string, to: string) =>
    (await owner(`GET ${address}period=custom&from=${from}&to=${to}`)).status;
  // Counts years as 365 days, so leap days keep the first span just under five calendar years. Six
  // such years are clearly too many.
  expect(await statusOf(addDays(today, -5 * 365), today)).toBe(200);
  expect(await statusOf(addDays(today, -6 * 365), today)).toBe(422);
  // The limit applies to the length of the span, so an end in the far future is refused as well.
  expect(await statusOf(today, '9999-12-31')).toBe(422);
});

test('the busiest hours are those in which customers order, also in an older shop', async () => {
  const call = await shop.signedIn();
  // The owner's second store, which has no sales yet.
  const { companies } = (await call<SessionRecord>('GET /auth/me')).body;
  await call('POST /auth/switch-company', { companyId: companies[1]?.id });
  const { db } = shop.api;
  const cap = await call<Product>('POST /products', { name: 'Boné', priceCents: 50_00 });
  // The order stays open, so that its creation can be moved before it becomes a sale.
  const { body: order } = await call<Order>('POST /orders', {
    complete: false,
    items: [{ productId: cap.body.id, quantity: 1 }],
  });
  // Two days before this week's Monday is the Saturday of last week.
  const saturday = addDays(mondayOf(today), -2);
  // In UTC this moment is already Sunday, 01:30. The test therefore also fails if weekday and hour
  // aren't taken in the shop's time zone.
  orders.change(db, order.id, { createdAt: `${saturday}T22:30:00-03:00` });
  // Completing the order now makes it a sale of today, so the report of today contains it although
  // it was ordered on Saturday.
  await call(`POST /orders/${order.id}/status`, { status: 'completed' });

  const busyHours = async () =>
    (await call<SalesReport>('GET /reports/sales?period=today')).body.heatmap;
  // Weekday 6 is Saturday. The hour is that of the order, not of its completion.
  const lateOnSaturday = [{ weekday: 6, hour: 22, salesCount: 1, revenueCents: 50_00 }];
  expect(await busyHours()).toEqual(lateOnSaturday);

  // An earlier version saved sales without `createdAt`. The first start of this version saves them again with this
  // field.
  const [{ createdAt, ...older } = {}] = soldOrders.find(db, { id: order.id });
  // The type requires `createdAt`, so the cast is needed to save a record without it.
  soldOrders.put(db, older as SoldOrder);
  // The order itself still has its creation time, from which the sale can get the field back.
  recalculateSalesFigures(db);
  expect(await busyHours()).toEqual(lateOnSaturday);
});

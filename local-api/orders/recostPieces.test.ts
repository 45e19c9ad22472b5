import type {
  DreReport,
  InventoryCountDetail,
  Order,
  Product,
  ProfitRanking,
  Purchase,
  SalesReport,
} from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { sale, sync } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { orders } from './orders.ts';

const shop = testShop();
let demo: Promise<Device> | undefined;
/** Returns the same signed-in device for all tests that compare the demo shop's figures before and after. */
const demoShop = () => {
  demo ??= shop.signedIn();
  return demo;
};

async function register(call: Device, product: object = {}): Promise<Product> {
  const plain = { name: 'Blusa', priceCents: 50_00, manageStock: true };
  return (await call<Product>('POST /products', { ...plain, ...product })).body;
}

async function sell(
  call: Device,
  { id: productId, priceCents }: Product,
  quantity: number,
  more = {},
) {
  const payments = [{ method: 'pix', amountCents: quantity * priceCents }];
  const items = [{ productId, quantity }];
  return (await call<Order>('POST /orders', { items, payments, ...more })).body;
}

/** Buys and receives 10 pieces. Returns a function that corrects the purchase. */
async function buy(
  call: Device,
  { id: productId, name: description }: Product,
  unitCostCents: number,
) {
  const items = [{ productId, description, quantity: 10, unitCostCents }];
  const { id } = (await call<Purchase>('POST /purchases', { items })).body;
  const [item] = (await call<Purchase>(`POST /purchases/${id}/confirm`)).body.items;
  await call(`POST /purchases/${id}/receive`, { items: [{ itemId: item?.id, receivedQty: 10 }] });
  return (change: { unitCostCents?: number; freightCents?: number }) => {
    const { freightCents = 0, ...cost } = change;
    return call(`PATCH /purchases/${id}`, { freightCents, items: [{ ...item, ...cost }] });
  };
}

/** Returns this month's net profit and the loss of goods in it. */
async function statement(call: Device) {
  const { totals, lines } = (await call<DreReport>('GET /finance/dre')).body;
  const children = lines.flatMap((line) => line.children ?? []);
  const lost = children.find(({ label }) => label === 'Perdas e faltas de mercadoria');
  return { profitCents: totals.netProfitCents, lostCents: lost?.amountCents ?? 0 };
}
const profitOf = async (call: Device) => (await statement(call)).profitCents;

test('what had no cost when it was sold takes the first one, in every report', async () => {
  const call = await shop.newShop();
  const blouse = await register(call, { initialStock: 6 });
  await sell(call, blouse, 6);
  expect(await profitOf(call)).toBe(300_00);
  await call(`PATCH /products/${blouse.id}`, { costCents: 30_00 });
  expect(await profitOf(call)).toBe(120_00);
  const { totals } = (await call<SalesReport>('GET /reports/sales?period=30d')).body;
  expect(totals).toMatchObject({ profitCents: 120_00, withoutCostCents: 0 });
  const { items } = (await call<ProfitRanking>('GET /intelligence/ranking?days=30')).body;
  expect(items).toMatchObject([{ profitCents: 120_00 }]);

  // A new cost applies only to new sales.
  await buy(call, blouse, 40_00);
  expect(await profitOf(call)).toBe(120_00);
});

test('the first cost of what was sold before can be corrected', async () => {
  const call = await shop.newShop();
  const [typed, bought] = [await register(call), await register(call, { name: 'Calça' })];
  await sell(call, typed, 2);
  await sell(call, bought, 2);
  await call(`PATCH /products/${typed.id}`, { costCents: 3_00 });
  const correct = await buy(call, bought, 3_00);
  expect(await profitOf(call)).toBe(188_00);
  await call(`PATCH /products/${typed.id}`, { costCents: 30_00 });
  await correct({ unitCostCents: 30_00 });
  expect(await profitOf(call)).toBe(80_00);
});

test('a cost that was entered by hand with its pieces can be corrected on the same day', async () => {
  const call = await shop.newShop();
  const blouse = await register(call);
  const entry = { type: 'entry', quantity: 10, unitCostCents: 3_00 };
  await call(`POST /products/${blouse.id}/stock-movements`, entry);
  await sell(call, blouse, 5);
  await call(`PATCH /products/${blouse.id}`, { costCents: 30_00 });
  expect(await profitOf(call)).toBe(100_00);
});

test('what was sold before it came costs what it comes at, unless that is less than was missing', async () => {
  const call = await shop.newShop();
  const blouse = await register(call, { costCents: 10_00, initialStock: 1 });
  const sales = [await sell(call, blouse, 1), await sell(call, blouse, 10)];
  const enter = (quantity: number) =>
    call(`POST /products/${blouse.id}/stock-movements`, {
      type: 'entry',
      quantity,
      unitCostCents: 30_00,
    });
  await enter(1);
  expect(await profitOf(call)).toBe(440_00);
  await call(`POST /orders/${sales[1]?.id}/cancel`, { restock: true });
  await sell(call, blouse, 3);
  await sell(call, blouse, 2);
  // When the three pieces were sold, only one was in stock.
  await buy(call, blouse, 30_00);
  expect(await profitOf(call)).toBe(40_00 + 3 * 20_00 + 2 * 20_00);
});

test('sales follow a purchase that is corrected, and its late freight', async () => {
  const call = await shop.newShop();
  const blouse = await register(call);
  const correct = await buy(call, blouse, 3_00);
  await sell(call, blouse, 4);
  // This order is paid, but not picked up yet.
  const { id } = await sell(call, blouse, 1, { complete: false });
  await correct({ unitCostCents: 30_00 });
  await call(`POST /orders/${id}/status`, { status: 'completed' });
  expect(await profitOf(call)).toBe(100_00);
  await correct({ unitCostCents: 30_00, freightCents: 20_00 });
  expect(await profitOf(call)).toBe(90_00);
});

/** Registers cheeses that cost R$ 30,00 each. */
async function cheeses(call: Device, initialStock = 20) {
  const cheese = await register(call, { costCents: 30_00, initialStock });
  return {
    cheese,
    move: (type: string, quantity = 1) =>
      call(`POST /products/${cheese.id}/stock-movements`, { type, quantity }),
    count: async (countedQty: number) => {
      const goods = { scope: 'products', productIds: [cheese.id] };
      const { id } = (
        await call<InventoryCountDetail>('POST /inventory', { name: 'Sábado', ...goods })
      ).body;
      const { items } = (await call<InventoryCountDetail>(`GET /inventory/${id}`)).body;
      const counted = [{ itemId: items.items[0]?.id, countedQty }];
      await call(`PATCH /inventory/${id}/items`, { items: counted });
      await call(`POST /inventory/${id}/apply`);
    },
  };
}

test('what spoils or is missing is a loss at its cost, but for what the first count corrects', async () => {
  const call = await shop.newShop();
  const { count, move } = await cheeses(call);
  await count(18);
  expect(await statement(call)).toEqual({ profitCents: 0, lostCents: 0 });
  await move('loss');
  await move('exit');
  expect(await statement(call)).toEqual({ profitCents: -30_00, lostCents: -30_00 });
  await count(13);
  expect(await statement(call)).toEqual({ profitCents: -120_00, lostCents: -120_00 });
  // One missing piece was found again, which reduces the loss.
  await count(14);
  expect((await statement(call)).lostCents).toBe(-90_00);
  // The two pieces that the first count corrected were no loss, so finding them is no profit. The spoiled piece stays
  // lost.
  await count(19);
  expect((await statement(call)).lostCents).toBe(-30_00);
});

type Cheeses = Awaited<ReturnType<typeof cheeses>>;

test.each<[string, (shop: Cheeses, call: Device) => Promise<unknown>, number]>([
  [
    'what a count finds before its invoice is typed is not lost by the next one',
    async ({ cheese, count }, call) => {
      await count(30);
      await buy(call, cheese, 30_00);
      await count(30);
    },
    0,
  ],
  [
    'a slip in a count is put right by the next one, which misses two beside it',
    async ({ count }) => {
      await count(20);
      await count(200);
      await count(18);
    },
    -60_00,
  ],
  [
    'what was stolen stays lost after a slip in a count',
    async ({ count }) => {
      for (const quantity of [20, 15, 20, 15]) await count(quantity);
    },
    -150_00,
  ],
  [
    'an invoice may wait for longer than one count',
    async ({ cheese, count }, call) => {
      for (const quantity of [20, 30, 30]) await count(quantity);
      await buy(call, cheese, 30_00);
      await count(30);
    },
    0,
  ],
  [
    'after a wrong loss is put right, a count still finds what one had missed',
    async ({ count, move }) => {
      await move('loss', 10);
      await move('adjustment', 20);
      for (const quantity of [20, 17, 20]) await count(quantity);
    },
    0,
  ],
  [
    'what was seen to spoil stays lost when the first count finds as many',
    async ({ count, move }) => {
      await move('loss', 4);
      await count(20);
    },
    -120_00,
  ],
  [
    'who booked a wrong loss can set the balance right',
    async ({ move }) => {
      await move('loss', 10);
      await move('adjustment', 19);
    },
    -30_00,
  ],
  [
    'what is stolen after the shop moved in with a count is lost',
    async ({ count }) => {
      await count(50);
      await count(48);
    },
    -60_00,
  ],
])('%s', async (_, happens, lostCents) => {
  const call = await demoShop();
  const before = await statement(call);
  await happens(await cheeses(call), call);
  expect((await statement(call)).lostCents - before.lostCents).toBe(lostCents);
});

test('sales below zero cost what their pieces come at, in two deliveries and when that is corrected', async () => {
  const call = await shop.newShop();
  const blouse = await register(call, { costCents: 30_00 });
  for (const quantity of [4, 10, 4]) await sell(call, blouse, quantity);
  await buy(call, blouse, 40_00);
  const correct = await buy(call, blouse, 30_00);
  // Most pieces of the first two sales came with the first delivery, so these sales take its cost of R$ 40,00.
  expect(await profitOf(call)).toBe(14 * 10_00 + 4 * 20_00);
  await correct({ unitCostCents: 20_00 });
  expect(await profitOf(call)).toBe(14 * 10_00 + 4 * 30_00);
});

/** Returns the cost of the goods sold this month, and the number of items without a cost. */
async function costsOfSales(call: Device) {
  const { totals, info } = (await call<DreReport>('GET /finance/dre')).body;
  return { cents: totals.cogsCents, costless: info.itemsWithoutCost.count };
}

test('who types a cost corrects that of the same day, and none of the day before', async () => {
  const call = await demoShop();
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.setSystemTime('2026-03-10T08:30:00-03:00');
  const { cents } = await costsOfSales(call);
  const tomato = await register(call, { costCents: 4_00 });
  await sell(call, tomato, 1);
  vi.setSystemTime('2026-03-10T21:30:00-03:00');
  await call(`PATCH /products/${tomato.id}`, { costCents: 2_00 });
  expect((await costsOfSales(call)).cents - cents).toBe(2_00);
  vi.setSystemTime('2026-03-11T08:10:00-03:00');
  await call(`PATCH /products/${tomato.id}`, { costCents: 6_00 });
  expect((await costsOfSales(call)).cents - cents).toBe(2_00);
  vi.useRealTimers();
});

type Goods = { call: Device; blouse: Product };

test.each<[string, (goods: Goods) => Promise<unknown>, { cents: number; costless: number }]>([
  [
    'what came for free has no cost',
    async ({ call, blouse }) => {
      await buy(call, blouse, 0);
      await sell(call, blouse, 2);
    },
    { cents: 0, costless: 2 },
  ],
  [
    'it takes a real one once that is known',
    async ({ call, blouse }) => {
      const correct = await buy(call, blouse, 0);
      await sell(call, blouse, 2);
      await correct({ unitCostCents: 30_00 });
    },
    { cents: 60_00, costless: 0 },
  ],
  [
    'freight alone is no cost',
    async ({ call, blouse }) => {
      const correct = await buy(call, blouse, 0);
      await sell(call, blouse, 2);
      await correct({ freightCents: 30_00 });
    },
    { cents: 0, costless: 2 },
  ],
  [
    'invoices may be priced in any order',
    async ({ call, blouse }) => {
      const first = await buy(call, blouse, 0);
      await sell(call, blouse, 10);
      const second = await buy(call, blouse, 0);
      await sell(call, blouse, 10);
      await second({ unitCostCents: 30_00 });
      await first({ unitCostCents: 10_00 });
    },
    { cents: 400_00, costless: 0 },
  ],
  [
    'a wrong cost that is taken away leaves the sales, too',
    async ({ call, blouse }) => {
      await call(`PATCH /products/${blouse.id}`, { costCents: 900_00 });
      await sell(call, blouse, 2);
      await call(`PATCH /products/${blouse.id}`, { costCents: null });
    },
    { cents: 0, costless: 2 },
  ],
  [
    'what was sold below zero, and came unpriced, follows its price',
    async ({ call, blouse }) => {
      await call(`PATCH /products/${blouse.id}`, { costCents: 10_00 });
      await sell(call, blouse, 10);
      const correct = await buy(call, blouse, 0);
      await correct({ unitCostCents: 20_00 });
    },
    { cents: 200_00, costless: 0 },
  ],
])('%s', async (_, happens, expected) => {
  const call = await demoShop();
  const { cents, costless } = await costsOfSales(call);
  await happens({ call, blouse: await register(call) });
  const after = await costsOfSales(call);
  expect({ cents: after.cents - cents, costless: after.costless - costless }).toEqual(expected);
});

test('a sale of yesterday that comes late costs what its goods did then', async () => {
  const call = await demoShop();
  const day = 24 * 60 * 60_000;
  const tomato = await register(call, { costCents: 4_00 });
  const createdOfflineAt = new Date(Date.now() + 1_000).toISOString();
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + day });
  await call(`PATCH /products/${tomato.id}`, { costCents: 6_00 });
  await sync(call, sale(tomato, 50_00, { createdOfflineAt }));
  const [sold] = orders.find(shop.api.db, { createdAt: createdOfflineAt });
  expect(sold?.items[0]?.unitCostCents).toBe(4_00);
  vi.useRealTimers();
});

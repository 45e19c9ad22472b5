import {
  type AccountOverview,
  type CashSession,
  type Customer,
  keptLineCents,
  type Order,
  type OrderListItem,
  type PagedList,
  type Product,
  type Purchase,
  type StockCoverageReport,
  type StockMovement,
  signedCentsOf,
  sumOf,
  type XrayReport,
} from '@torvi/contracts';
import { afterEach, expect, test } from 'vitest';
import { Chance } from '../demo/chance.ts';
import { entries } from '../finance/entries.ts';
import { takings } from '../finance/takings.ts';
import { soldOrders } from '../reports/soldOrders.ts';
import { setHouseRules } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { wrongAccounts } from '../testing/wrongAccounts.ts';
import { wrongBalances } from '../testing/wrongBalances.ts';
import { keepOrder } from './keepOrder.ts';
import { orders } from './orders.ts';
import { migratePaidOrders } from './status/migratePaidOrders.ts';

const shop = testShop();
afterEach(() => {
  expect(wrongBalances(shop.api.db)).toEqual([]);
  expect(wrongAccounts(shop.api.db)).toEqual([]);
});

/** Creates a customer without debts, and a product that is sold for R$ 50,00 and has 10 pieces in stock. */
async function begin() {
  const call = await shop.signedIn();
  const product = { name: 'Boné', priceCents: 50_00, manageStock: true, initialStock: 10 };
  const cap = (await call<Product>('POST /products', product)).body;
  const { id } = (await call<Customer>('POST /customers', { name: 'Rosa Lima' })).body;
  return {
    call,
    customerId: id,
    productId: cap.id,
    async order(quantity: number, more: object = {}): Promise<Order> {
      const items = [{ productId: cap.id, quantity }];
      return (await call<Order>('POST /orders', { customerId: id, items, ...more })).body;
    },
    stock: async () => (await call<Product>(`GET /products/${cap.id}`)).body.stock,
    balance: async () => (await call<Customer>(`GET /customers/${id}`)).body.balanceCents,
  };
}

const paid = (amountCents: number, method = 'cash') => [{ method, amountCents }];
const act = async (call: Device, { id }: Order, action: string, body: object = {}) =>
  (await call<Order>(`POST /orders/${id}/${action}`, body)).body;

test('an order takes its pieces as it is confirmed, and ends when it is paid', async () => {
  const { call, order, stock } = await begin();
  const saved = await order(2, { complete: false });
  expect(saved).toMatchObject({ status: 'open', paymentStatus: 'unpaid', completedAt: null });
  expect(await stock()).toBe(10);
  await act(call, saved, 'status', { status: 'confirmed' });
  await act(call, saved, 'status', { status: 'ready' });
  expect(await stock()).toBe(8);

  const tooMuch = await call(`POST /orders/${saved.id}/payments`, { payments: paid(100_01) });
  expect(tooMuch.body.error.message).toBe('Maior que o valor em aberto (R$ 100,00).');
  const done = await act(call, saved, 'payments', { payments: paid(100_00), complete: true });
  expect(done).toMatchObject({ status: 'completed', paymentStatus: 'paid' });
  expect(done.events.map(({ type, toStatus }) => toStatus ?? type)).toEqual([
    'open',
    'confirmed',
    'ready',
    'payment_added',
    'completed',
  ]);
});

test.each([
  { by: 'fiado', creditCents: 0, status: 'open', left: 2 },
  { by: 'credit', creditCents: 100_00, status: 'confirmed', left: -8 },
])('an order that is paid by $by alone is $status', async ({ creditCents, status, left }) => {
  const { call, customerId, order, stock } = await begin();
  await setHouseRules(call, { allowNegativeStock: false });
  await call(`PATCH /customers/${customerId}`, { allowCredit: true });
  await order(8, { payments: paid(400_00) });
  const credit = { type: 'adjustment', direction: 'credit', amountCents: creditCents };
  if (creditCents > 0) await call(`POST /customers/${customerId}/account`, credit);

  const payments = paid(50_00, 'store_credit');
  const atOnce = await order(5, { complete: false, payments });
  const later = await act(call, await order(5, { complete: false }), 'payments', { payments });
  expect([atOnce.status, later.status]).toEqual([status, status]);
  expect(await stock()).toBe(left);
});

test('what was ordered on fiado is taken on once that is paid', async () => {
  const { call, customerId, order, stock } = await begin();
  await setHouseRules(call, { allowNegativeStock: false });
  await call(`PATCH /customers/${customerId}`, { allowCredit: true });
  const { id } = await order(2, { complete: false, payments: paid(100_00, 'store_credit') });
  await order(9, { payments: paid(450_00) });
  const receive = async (amountCents: number) => {
    const payment = { type: 'payment', amountCents, paymentMethod: 'pix' };
    await call(`POST /customers/${customerId}/account`, payment);
    return (await call<Order>(`GET /orders/${id}`)).body;
  };
  expect(await receive(40_00)).toMatchObject({ status: 'open' });
  expect(await receive(60_00)).toMatchObject({
    status: 'confirmed',
    missing: [{ name: 'Boné', quantity: 1 }],
  });
  expect(await stock()).toBe(-1);
});

test('so is what was ordered on fiado and is paid by pieces of another sale', async () => {
  const { call, customerId, order } = await begin();
  await call(`PATCH /customers/${customerId}`, { allowCredit: true });
  const ordered = await order(1, { complete: false, payments: paid(50_00, 'store_credit') });
  const sold = await order(1, { payments: paid(50_00) });
  const items = [{ orderItemId: sold.items[0]?.id, quantity: 1 }];
  await act(call, sold, 'returns', { items, refund: 'credit' });
  const { body } = await call<Order>(`GET /orders/${ordered.id}`);
  expect([ordered.status, body.status]).toEqual(['open', 'confirmed']);
});

test.each([
  { source: 'pos', paid: 'at once' },
  { source: 'pos', paid: 'later' },
  { source: 'catalog', paid: 'later' },
] as const)(
  'what was ordered ($source), and paid for $paid, is not sold to the next one',
  async ({ source, ...way }) => {
    const { call, order, productId, stock } = await begin();
    await setHouseRules(call, { allowNegativeStock: false });
    const payments = paid(30_00, 'pix');
    const book = async (quantity: number) => {
      if (way.paid === 'at once') return order(quantity, { complete: false, payments });
      const ordered = await order(quantity, { complete: false });
      orders.change(shop.api.db, ordered.id, { source });
      return act(call, ordered, 'payments', { payments });
    };
    expect(await book(8)).toMatchObject({ status: 'confirmed', paymentStatus: 'partial' });
    expect(await stock()).toBe(2);
    const next = { items: [{ productId, quantity: 3 }], payments: paid(150_00) };
    expect((await call('POST /orders', next)).body.error.message).toBe(
      'Só há 2 de “Boné” no estoque.',
    );

    // A paid order is confirmed although one piece is missing.
    const awaited = await book(3);
    expect(awaited).toMatchObject({
      status: 'confirmed',
      missing: [{ name: 'Boné', quantity: 1 }],
    });
    expect(await act(call, awaited, 'status', { status: 'completed' })).toMatchObject({
      status: 'completed',
    });
  },
);

test('the migration confirms paid orders of the site that were left open', async () => {
  const { call, order, stock } = await begin();
  const { db } = shop.api;
  const stored = ({ id }: Order) => orders.get(db, id) ?? expect.fail();
  const { payments } = stored(await order(1, { payments: paid(50_00) }));
  const [ordered, unpaid] = [
    await order(2, { complete: false }),
    await order(3, { complete: false }),
  ];
  keepOrder(db, { ...stored(ordered), source: 'catalog', payments });
  for (const _ of ['first start', 'second start']) migratePaidOrders(db);
  expect((await call<Order>(`GET /orders/${ordered.id}`)).body).toMatchObject({
    status: 'confirmed',
    events: [{ toStatus: 'open' }, { toStatus: 'confirmed', userName: 'Sistema' }],
  });
  expect(stored(unpaid).status).toBe('open');
  expect(await stock()).toBe(7);
});

test('what was promised to two customers is missing from the latter, and to be bought', async () => {
  const { call, order } = await begin();
  const [first, second] = [
    await order(6, { complete: false }),
    await order(6, { complete: false }),
  ];
  const missing = async () => {
    const { items } = (await call<PagedList<OrderListItem>>('GET /orders?view=orders')).body;
    return [first, second].map(({ id }) => items.find((each) => each.id === id)?.missing);
  };
  const toBuy = async () => {
    const { items } = (await call<StockCoverageReport>('GET /intelligence/stock?limit=1000')).body;
    const cap = items.find(({ productId }) => productId === productOf(first));
    return [cap?.status, cap?.missingQty, cap?.suggestedQty];
  };
  const productOf = ({ id }: Order) => orders.get(shop.api.db, id)?.items[0]?.productId;
  const two = [{ name: 'Boné', variantName: null, unit: 'un', quantity: 2 }];

  expect(await missing()).toEqual([[], []]);
  expect(await toBuy()).toEqual(['ruptura', 2, 2]);
  await act(call, first, 'status', { status: 'confirmed' });
  expect(await missing()).toEqual([[], two]);
  expect(await act(call, second, 'status', { status: 'confirmed' })).toMatchObject({
    missing: two,
  });
  expect(await missing()).toEqual([[], two]);
  expect(await toBuy()).toEqual(['ruptura', 2, 2]);

  await act(call, first, 'cancel');
  expect(await missing()).toEqual([undefined, []]);
  expect(await toBuy()).toEqual(['excesso', 0, 0]);
});

test.each([
  { part: 'that the shop counts', before: { manageStock: true, costCents: 80_00 } },
  { part: 'that is new', before: {} },
])('a part $part, bought for an accepted quote, counts at what it cost', async ({ before }) => {
  const call = await shop.signedIn();
  const screen = { name: 'Tela do celular', priceCents: 300_00, ...before };
  const productId = (await call<Product>('POST /products', screen)).body.id;
  const items = [{ productId, quantity: 1 }];
  const quote = async () => (await call<Order>('POST /orders', { items, complete: false })).body;
  const buy = async (quantity: number, unitCostCents: number) => {
    const line = { productId, description: 'Tela', quantity, unitCostCents };
    const { id, items } = (await call<Purchase>('POST /purchases', { items: [line] })).body;
    const received = [{ itemId: items[0]?.id, receivedQty: quantity }];
    await call(`POST /purchases/${id}/receive`, { items: received });
  };
  const handOver = async (order: Order) => {
    await act(call, order, 'payments', { payments: paid(300_00, 'pix'), complete: true });
    const { stock } = (await call<Product>(`GET /products/${productId}`)).body;
    return [soldOrders.get(shop.api.db, order.id)?.costCents, stock];
  };

  const [first, second] = [await quote(), await quote()];
  await act(call, first, 'status', { status: 'confirmed' });
  await buy(2, 120_00);
  await act(call, second, 'status', { status: 'confirmed' });
  expect(await handOver(first)).toEqual([120_00, 0]);
  // A later, more expensive purchase doesn't change the cost of the piece that the second order already has.
  await buy(1, 200_00);
  expect(await handOver(second)).toEqual([120_00, 1]);

  const moves = await call<PagedList<StockMovement>>(`GET /products/${productId}/stock-movements`);
  const times = moves.body.items.map(({ createdAt }) => createdAt);
  expect(times).toEqual(times.toSorted().reverse());
});

test('what the customer keeps of a conditional is sold, the rest comes back', async () => {
  const { call, order, stock, balance } = await begin();
  const lent = await order(3, { conditional: { dueAt: null } });
  expect(lent).toMatchObject({ isConditional: true, status: 'open' });
  expect(await stock()).toBe(7);
  const returned = [{ orderItemId: lent.items[0]?.id, quantity: 2 }];
  const payments = paid(50_00, 'store_credit');
  const closed = await act(call, lent, 'conditional/close', { returned, payments });
  expect(closed).toMatchObject({ status: 'completed', totalCents: 50_00, itemsCount: 1 });
  const listed = await call<PagedList<OrderListItem>>('GET /orders?view=sales');
  expect(listed.body.items[0]).toMatchObject({ id: lent.id, itemsPreview: 'Boné' });
  expect([await stock(), await balance()]).toEqual([9, -50_00]);

  const all = await order(4, { conditional: {} });
  const everything = [{ orderItemId: all.items[0]?.id, quantity: 4 }];
  const ended = await act(call, all, 'conditional/close', { returned: everything });
  expect(ended).toMatchObject({ status: 'canceled', completedAt: null, isUndone: true });
  expect(await stock()).toBe(9);
});

test('a conditional keeps its discount, and its customer until it is closed', async () => {
  const { call, customerId, order, balance } = await begin();
  const discount = { type: 'percent', value: 10 };
  const lent = await order(3, { conditional: { dueAt: null }, discount, discountReason: 'Amiga' });
  expect(lent.totalCents).toBe(135_00);
  const refused = await call(`DELETE /customers/${customerId}`);
  expect(refused.body.error.message).toContain('Feche a condicional');

  // The customer keeps two of three pieces and pays a part with her credit.
  const credit = { type: 'adjustment', amountCents: 50_00, direction: 'credit', note: 'Brinde' };
  await call(`POST /customers/${customerId}/account`, credit);
  const closed = await act(call, lent, 'conditional/close', {
    returned: [{ orderItemId: lent.items[0]?.id, quantity: 1 }],
    payments: [...paid(50_00, 'store_credit'), ...paid(40_00)],
  });
  expect(closed).toMatchObject({
    totalCents: 90_00,
    discountCents: 10_00,
    discountReason: 'Amiga',
  });
  expect(await balance()).toBe(0);
  expect((await call(`DELETE /customers/${customerId}`)).status).toBe(204);
  // A device that still shows the deleted customer can lend to her, which restores her.
  await order(1, { conditional: { dueAt: null } });
  expect((await call(`GET /customers/${customerId}`)).status).toBe(200);
});

test('returned pieces are worth what was paid for them', async () => {
  const { call, order, stock, balance } = await begin();
  const discount = { type: 'fixed', value: 10_00 };
  const sold = await order(3, { discount, payments: paid(140_00) });
  const piece = { orderItemId: sold.items[0]?.id, quantity: 1 };
  const giveBack = (body: object) => act(call, sold, 'returns', { items: [piece], ...body });

  // Each piece refunds R$ 50,00 minus a third of the discount. Rounding must not refund more than the customer paid.
  await giveBack({ reason: 'Ficou grande' });
  expect([await stock(), await balance()]).toEqual([8, 46_67]);
  await giveBack({ restock: false });
  const last = await giveBack({});
  expect([await stock(), await balance()]).toEqual([9, 140_00]);
  expect(last.items[0]).toMatchObject({ quantity: 3, returnedQty: 3 });
  expect((await call(`POST /orders/${sold.id}/returns`, { items: [piece] })).status).toBe(422);
});

test('in a swap one piece comes and another one goes, for the same money', async () => {
  const { call, order, stock, balance } = await begin();
  const bag = { name: 'Bolsa', priceCents: 70_00, costCents: 30_00, initialStock: 1 };
  const { id } = (await call<Product>('POST /products', { ...bag, manageStock: true })).body;
  const bags = async () => (await call<Product>(`GET /products/${id}`)).body.stock;
  await setHouseRules(call, { allowNegativeStock: false });

  const sold = await order(2, { payments: paid(100_00) });
  const returned = { items: [{ orderItemId: sold.items[0]?.id, quantity: 1 }], refund: 'none' };
  const swapFor = (quantity: number) =>
    [
      `POST /orders/${sold.id}/returns`,
      { ...returned, taken: [{ productId: id, quantity }] },
    ] as const;
  expect((await call(...swapFor(2))).body.error.message).toBe('Só há 1 de “Bolsa” no estoque.');
  expect([await stock(), await bags()]).toEqual([8, 1]);

  const swapped = (await call<Order>(...swapFor(1))).body;
  expect(swapped).toMatchObject({ totalCents: 100_00, refundedCents: 0, dueCents: 0 });
  expect(swapped.items[1]).toMatchObject({ name: 'Bolsa', quantity: 1, totalCents: 50_00 });
  expect(swapped.events.at(-1)?.message).toBe(
    'Boné. Levou Bolsa. Diferença de R$ 20,00 a receber em Vender',
  );
  expect([await stock(), await bags()]).toEqual([9, 0]);
  // Reports count the pieces that the customer has after the exchange.
  expect(soldOrders.get(shop.api.db, sold.id)).toMatchObject({
    revenueCents: 100_00,
    costCents: 30_00,
    lines: [
      { name: 'Boné', quantity: 1 },
      { name: 'Bolsa', quantity: 1 },
    ],
  });

  // The customer returns the bag too, and then the sale is canceled.
  const last = { items: [{ orderItemId: swapped.items[1]?.id, quantity: 1 }], refund: 'cash' };
  const after = await act(call, sold, 'returns', last);
  expect(after).toMatchObject({ refundedCents: 50_00, refundedCashCents: 50_00 });
  await act(call, sold, 'cancel');
  expect([await stock(), await bags(), await balance()]).toEqual([10, 1, 0]);
});

/** Creates clothes in sizes P and G, and lace that is sold by the metre. Only the dress costs more in size G. */
async function wardrobe(call: Device) {
  const sized = async (name: string, priceCents: number, ofLargeCents?: number) => {
    const sizes = { options: [{ name: 'Tamanho', values: ['P', 'G'] }], manageStock: true };
    const small = { name: 'P', options: { Tamanho: 'P' }, stock: 100 };
    const large = { name: 'G', options: { Tamanho: 'G' }, stock: 100, priceCents: ofLargeCents };
    const product = { name, priceCents, ...sizes, variants: [small, large] };
    const { id: productId, variants } = (await call<Product>('POST /products', product)).body;
    return variants.map(({ id: variantId }) => ({ productId, variantId }));
  };
  const [shirtP, shirtG] = await sized('Camiseta', 39_90);
  const [shorts] = await sized('Short', 49_90);
  const [trousers] = await sized('Calça', 71_90);
  const [dressP, dressG] = await sized('Vestido', 100_00, 130_00);
  const lace = { name: 'Renda', unit: 'm', priceCents: 6_90 };
  const { id: productId } = (await call<Product>('POST /products', lace)).body;
  return { shirtP, shirtG, shorts, trousers, dressP, dressG, lace: { productId, variantId: null } };
}
type Garment = keyof Awaited<ReturnType<typeof wardrobe>>;

interface Swap {
  swap: string;
  back: Garment[];
  taken: Partial<Record<Garment, number>>;
  prices: string[];
}

test.each<Swap>([
  {
    swap: 'a shirt and shorts for the other size and trousers',
    back: ['shirtP', 'shorts'],
    taken: { trousers: 1, shirtG: 1 },
    prices: ['1 Calça 4990', '1 Camiseta 3990'],
  },
  {
    swap: 'a shirt of each size for two of one',
    back: ['shirtP', 'shirtG'],
    taken: { shirtG: 2 },
    prices: ['2 Camiseta 3990'],
  },
  {
    swap: 'a shirt for two, one of which is a present, or paid for apart',
    back: ['shirtP'],
    taken: { shirtG: 2 },
    prices: ['2 Camiseta 1995'],
  },
  {
    swap: 'a shirt and shorts for a shirt alone',
    back: ['shirtP', 'shorts'],
    taken: { shirtG: 1 },
    prices: ['1 Camiseta 8980'],
  },
  {
    swap: 'shorts for three trousers',
    back: ['shorts'],
    taken: { trousers: 3 },
    prices: ['3 Calça 1663'],
  },
  {
    swap: 'shorts for lace, which nobody cuts for a cent',
    back: ['shorts'],
    taken: { lace: 7.23 },
    prices: ['7.23 Renda 690'],
  },
  {
    swap: 'lace for some more of it',
    back: ['lace'],
    taken: { lace: 1.25 },
    prices: ['1.25 Renda 552'],
  },
  {
    // The R$ 149,90 that she paid are split in proportion to today's prices, R$ 130,00 and R$ 71,90.
    swap: 'a dress and shorts for the dearer size and trousers',
    back: ['dressP', 'shorts'],
    taken: { dressG: 1, trousers: 1 },
    prices: ['1 Vestido 9652', '1 Calça 5338'],
  },
])('she swaps $swap', async ({ back, taken, prices }) => {
  const { call, order } = await begin();
  const clothes = await wardrobe(call);
  const sold = await order(0, {
    items: back.map((name) => ({ ...clothes[name], quantity: 1 })),
    complete: false,
  });
  await act(call, sold, 'payments', { payments: paid(sold.totalCents), complete: true });
  // A price change after the sale doesn't affect the exchange.
  await call(`PATCH /products/${clothes.shirtP?.productId}`, { priceCents: 19_90 });
  const swapped = await act(call, sold, 'returns', {
    refund: 'none',
    items: sold.items.map(({ id }) => ({ orderItemId: id, quantity: 1 })),
    taken: Object.entries(taken).map(([name, quantity]) => ({
      ...clothes[name as Garment],
      quantity,
    })),
  });
  const lines = swapped.items.slice(back.length);
  expect(lines.map((line) => `${line.quantity} ${line.name} ${line.unitPriceCents}`)).toEqual(
    prices,
  );
});

test('three trousers for one pair of shorts come back for what they cost together', async () => {
  const { call, order, productId } = await begin();
  const { shorts, trousers } = await wardrobe(call);
  const items = [
    { productId, quantity: 1 },
    { ...shorts, quantity: 1 },
  ];
  const sold = await order(0, { items, payments: paid(99_90) });
  const giveBack = (at: number, more: object) =>
    act(call, sold, 'returns', {
      items: [{ orderItemId: sold.items[at]?.id, quantity: 1 }],
      ...more,
    });
  const taken = [{ ...trousers, quantity: 3 }];
  sold.items = (await giveBack(1, { refund: 'none', taken })).items;
  for (const [refundedCents, ...left] of [
    [16_64, 50_00, 33_26],
    [33_27, 50_00, 16_63],
    [49_90, 50_00],
  ]) {
    expect(await giveBack(2, { refund: 'cash' })).toMatchObject({ refundedCents });
    const { lines } = soldOrders.get(shop.api.db, sold.id) ?? {};
    expect(lines?.map((line) => line.revenueCents)).toEqual(left);
  }
});

test('whatever is swapped, a sale comes to what was paid for it', async () => {
  const { call, order } = await begin();
  const clothes = Object.values(await wardrobe(call));
  const chance = new Chance();
  const some = () =>
    Array.from({ length: chance.upTo(3) }, () => ({
      ...chance.any(clothes),
      quantity: chance.upTo(3),
    }));
  for (let round = 0; round < 25; round++) {
    const discount = { type: 'fixed', value: chance.upTo(20_00) };
    let sale = await order(0, { items: some(), discount, complete: false });
    const { subtotalCents, totalCents } = sale;
    sale = await act(call, sale, 'payments', { payments: paid(totalCents), complete: true });
    const kept = () => sale.items.filter((item) => item.quantity > item.returnedQty);
    for (let swap = 0; swap < 3; swap++) {
      const items = kept()
        .slice(-chance.upTo(3))
        .map(({ id, quantity, returnedQty }) => ({
          orderItemId: id,
          quantity: chance.upTo(quantity - returnedQty),
        }));
      sale = await act(call, sale, 'returns', { items, refund: 'none', taken: some() });
      const { totalCents: now, dueCents } = sale;
      expect([sumOf(kept(), keptLineCents), now, dueCents]).toEqual([subtotalCents, totalCents, 0]);
    }
    // Items with a price of 0 needn't be returned, since they refund nothing.
    for (const { id, quantity, returnedQty } of kept().filter((item) => item.unitPriceCents > 0)) {
      const items = [{ orderItemId: id, quantity: quantity - returnedQty }];
      sale = await act(call, sale, 'returns', { items, refund: 'cash' });
    }
    expect(sale.refundedCents).toBe(totalCents);
  }
});

test('a coupon for one of the products is given back with that one alone', async () => {
  const { call, order } = await begin();
  const dress = { name: 'Vestido', priceCents: 100_00 };
  const { id } = (await call<Product>('POST /products', dress)).body;
  const half = { code: 'METADE', discountType: 'percent', discountValue: 50 };
  await call('POST /coupons', { ...half, scope: 'products', productIds: [id] });
  const items = [
    { productId: id, quantity: 1 },
    { name: 'Cinto', unitPriceCents: 100_00, quantity: 1 },
  ];
  const sold = await order(0, { items, couponCode: 'METADE', payments: paid(150_00) });
  const giveBack = (at: number, more: object = { refund: 'cash' }) => ({
    items: [{ orderItemId: sold.items[at]?.id, quantity: 1 }],
    ...more,
  });
  expect(soldOrders.get(shop.api.db, sold.id)?.lines).toMatchObject([
    { name: 'Vestido', revenueCents: 50_00 },
    { name: 'Cinto', revenueCents: 100_00 },
  ]);
  // The trousers take over the dress's price after the coupon, so returning them refunds R$ 50,00 too.
  const taken = [{ ...(await wardrobe(call)).trousers, quantity: 1 }];
  const swap = giveBack(0, { refund: 'none', taken });
  sold.items = (await act(call, sold, 'returns', swap)).items;
  expect(await act(call, sold, 'returns', giveBack(2))).toMatchObject({ refundedCents: 50_00 });
  expect(await act(call, sold, 'returns', giveBack(1))).toMatchObject({ refundedCents: 150_00 });
});

test('pieces lent before their product got sizes are said to stay uncounted', async () => {
  const { call, productId, order } = await begin();
  const lent = await order(1, { conditional: {} });
  const sizes = { options: [{ name: 'Tamanho', values: ['P', 'M'] }] };
  const variants = ['P', 'M'].map((size) => ({ name: size, options: { Tamanho: size } }));
  await call(`PATCH /products/${productId}`, { ...sizes, variants });
  const { body } = await call<Order>(`GET /orders/${lent.id}`);
  expect(body.items).toMatchObject([{ lacksShelf: true }]);
});

test('only the pieces that a customer keeps are still to be paid', async () => {
  const { call, order, balance } = await begin();
  const sold = await order(3, { complete: false });
  await act(call, sold, 'status', { status: 'completed' });
  const giveBack = (quantity: number, refund: string) =>
    act(call, sold, 'returns', { items: [{ orderItemId: sold.items[0]?.id, quantity }], refund });

  expect(await giveBack(1, 'none')).toMatchObject({ dueCents: 150_00, paymentStatus: 'unpaid' });
  expect(await giveBack(1, 'cash')).toMatchObject({ dueCents: 100_00, paymentStatus: 'unpaid' });
  const tooMuch = await call(`POST /orders/${sold.id}/payments`, { payments: paid(100_01) });
  expect(tooMuch.status).toBe(422);
  const settled = await act(call, sold, 'payments', { payments: paid(100_00) });
  expect(settled).toMatchObject({ dueCents: 0, paidCents: 100_00, paymentStatus: 'paid' });
  expect(await giveBack(1, 'credit')).toMatchObject({ dueCents: 0, paymentStatus: 'paid' });
  expect(await balance()).toBe(50_00);

  const partly = await order(3, { complete: false, payments: paid(60_00) });
  await act(call, partly, 'status', { status: 'completed' });
  const two = { items: [{ orderItemId: partly.items[0]?.id, quantity: 2 }], refund: 'cash' };
  // Of the R$ 60,00 paid, the store keeps R$ 50,00 for the piece that wasn't returned.
  expect(await act(call, partly, 'returns', two)).toMatchObject({
    refundedCents: 10_00,
    dueCents: 0,
    paymentStatus: 'paid',
  });

  const unpaid = await order(1, { complete: false });
  await act(call, unpaid, 'status', { status: 'completed' });
  const items = [{ orderItemId: unpaid.items[0]?.id, quantity: 1 }];
  const undone = await act(call, unpaid, 'returns', { items, refund: 'cash' });
  expect(undone).toMatchObject({ dueCents: 0, paymentStatus: 'refunded' });

  // 3 × 33,33 − 3,32 = 96,67, but each ring refunds 32,22. The cent left over must not stay due.
  const ring = { name: 'Anel', quantity: 1, unitPriceCents: 33_33 };
  const discount = { type: 'fixed', value: 3_32 };
  const rings = await order(3, { complete: false, items: [ring, ring, ring], discount });
  await act(call, rings, 'status', { status: 'completed' });
  for (const { id: orderItemId } of rings.items) {
    await act(call, rings, 'returns', { items: [{ orderItemId, quantity: 1 }] });
  }
  expect((await call<Order>(`GET /orders/${rings.id}`)).body).toMatchObject({ dueCents: 0 });
});

test.each([
  { paidBefore: 0, refundedCents: 0, dueCents: 58_00 },
  { paidBefore: 30_00, refundedCents: 0, dueCents: 28_00 },
  { paidBefore: 108_00, refundedCents: 50_00, dueCents: 0 },
])(
  'a piece refused at the door is neither owed nor missing, with $paidBefore paid',
  async ({ paidBefore, ...money }) => {
    const { call, order, stock, balance } = await begin();
    const delivery = { deliveryType: 'delivery', deliveryFeeCents: 8_00, complete: false };
    const sent = await order(2, { ...delivery, payments: paid(paidBefore, 'pix') });
    const back = { items: [{ orderItemId: sent.items[0]?.id, quantity: 1 }], refund: 'credit' };
    await act(call, sent, 'status', { status: 'ready' });
    expect((await call(`POST /orders/${sent.id}/returns`, back)).status).toBe(422);
    await act(call, sent, 'status', { status: 'shipped' });

    // This member may cancel orders that were sent, but not completed sales.
    const courier = await shop.signedInWith(['orders.manage', 'sales.view_all']);
    expect(await act(courier, sent, 'returns', back)).toMatchObject({
      status: 'shipped',
      ...money,
    });
    expect([await stock(), await balance()]).toEqual([9, money.refundedCents]);
    const payments = paid(money.dueCents);
    const done = await act(call, sent, 'payments', { payments, complete: true });
    if (money.dueCents === 0) await act(call, sent, 'status', { status: 'completed' });
    else expect(done).toMatchObject({ status: 'completed', paymentStatus: 'paid' });
    expect((await call(`POST /orders/${sent.id}/returns`, back)).status).toBe(200);
    expect((await courier(`POST /orders/${sent.id}/returns`, back)).status).toBe(403);
  },
);

test.each([
  { paidCents: 0, cashCents: 0, owedCents: 50_00 },
  { paidCents: 80_00, cashCents: 30_00, owedCents: 0 },
  { paidCents: 150_00, cashCents: 100_00, owedCents: 0 },
])('of $paidCents paid for goods on account, $cashCents go back in cash', async (account) => {
  const { paidCents, cashCents, owedCents } = account;
  const { call, customerId, order, balance } = await begin();
  const sold = await order(3, { payments: paid(150_00, 'store_credit') });
  if (paidCents > 0) {
    const payment = { type: 'payment', amountCents: paidCents, paymentMethod: 'pix' };
    await call(`POST /customers/${customerId}/account`, payment);
  }
  const items = [{ orderItemId: sold.items[0]?.id, quantity: 2 }];
  const cashOut = () => 0 - sumOf(entries.find(shop.api.db, { orderId: sold.id }), signedCentsOf);
  expect(await act(call, sold, 'returns', { items, refund: 'cash' })).toMatchObject({
    refundedCents: 100_00,
    owedOnAccountCents: owedCents,
  });
  expect([cashOut(), await balance()]).toEqual([cashCents, 0 - owedCents]);

  // After the cancellation, the customer has credit for what she paid and didn't get back in cash.
  await act(call, sold, 'cancel');
  expect([cashOut(), await balance()]).toEqual([cashCents, paidCents - cashCents]);
});

test.each([
  { sale: 'partly on account', onAccountCents: 90_00, back: { accountCents: 90_00 } },
  { sale: 'partly in cash', inCashCents: 40_00, back: { cashCents: 40_00 } },
  { sale: 'after credit for a piece', refund: 'credit', back: { accountCents: -50_00 } },
  { sale: 'after cash for a piece', refund: 'cash', back: { moneyCents: 100_00 } },
])('the cancellation of a sale $sale does what was told before', async (life) => {
  const { onAccountCents = 0, inCashCents = 0, refund, back } = life;
  const { call, order, balance } = await begin();
  const payments = [
    ...paid(onAccountCents, 'store_credit'),
    ...paid(inCashCents),
    ...paid(150_00 - onAccountCents - inCashCents, 'pix'),
  ];
  const { id, items } = await order(3, { payments });
  const returned = { items: [{ orderItemId: items[0]?.id, quantity: 1 }], refund };
  if (refund) await call(`POST /orders/${id}/returns`, returned);

  const moneyCents = 150_00 - onAccountCents;
  const told = { moneyCents, cashCents: 0, siteCents: 0, accountCents: 0, ...back };
  const { reversal } = (await call<Order>(`GET /orders/${id}`)).body;
  expect(reversal).toEqual(told);
  const held = async () => {
    const { body } = await call<AccountOverview>('GET /finance/accounts');
    return body.totalBalanceCents + body.unassigned.amountCents;
  };
  const inDrawer = async () =>
    (await call<CashSession>('GET /finance/cash/current')).body.totals.expectedCashCents;
  const [money, cash, account] = [await held(), await inDrawer(), await balance()];
  await call(`POST /orders/${id}/cancel`);
  expect({
    ...told,
    moneyCents: money - (await held()),
    cashCents: cash - (await inDrawer()),
    accountCents: (await balance()) - account,
  }).toEqual(told);
});

const cashCentsOf = (payments: ReturnType<typeof paid>) =>
  sumOf(payments, ({ method, amountCents }) => (method === 'cash' ? amountCents : 0));

test('whatever became of an order, its cancellation leaves the books as they were', async () => {
  const { call, productId, order, stock, balance } = await begin();
  const chance = new Chance();
  let creditCents = 0;
  for (let round = 0; round < 40; round++) {
    const quantity = chance.upTo(4);
    const totalCents = quantity * 50_00;
    const onCredit = chance.upTo(totalCents);
    const payments = [...paid(onCredit, 'store_credit'), ...paid(totalCents - onCredit)];
    const kind = chance.any([
      { payments },
      { complete: false, payments: paid(onCredit, 'store_credit') },
      { conditional: {} },
    ]);
    const booked = await order(quantity, kind);
    const piece = { orderItemId: booked.items[0]?.id, quantity: chance.upTo(quantity) };
    for (let step = 0; step < 4; step++) {
      const [action, body] = chance.any<[string, object]>([
        ['status', { status: 'confirmed' }],
        ['status', { status: 'shipped' }],
        ['payments', { payments: paid(chance.upTo(60_00), 'store_credit'), complete: true }],
        ['returns', { items: [piece] }],
        ['returns', { items: [piece], refund: 'none', taken: [{ productId, quantity: 1 }] }],
        ['conditional/close', { returned: [piece], payments: paid(50_00, 'store_credit') }],
      ]) ?? ['status', {}];
      await act(call, booked, action, body);
    }
    // The cancellation either refunds everything or turns her cash payments into credit.
    const keepAsCredit = chance.any([true, false]) ?? false;
    if (keepAsCredit && kind && 'payments' in kind) creditCents += cashCentsOf(kind.payments);
    await act(call, booked, 'cancel', { refundPayments: !keepAsCredit, keepAsCredit });
    expect([await stock(), await balance()]).toEqual([10, creditCents]);
  }
});

test('what was paid for a canceled order pays for the next one', async () => {
  const { call, order, balance } = await begin();
  const mixed = [...paid(60_00), ...paid(40_00, 'pix')];
  const first = await order(3, { complete: false, payments: mixed });
  const stays = { refundPayments: false, keepAsCredit: true };
  const canceled = await act(call, first, 'cancel', stays);
  expect(canceled).toMatchObject({
    status: 'canceled',
    paymentStatus: 'refunded',
    refundedCents: 100_00,
    refundedCashCents: 0,
  });
  expect(await balance()).toBe(100_00);

  const second = await order(2, { payments: paid(100_00, 'store_credit') });
  expect(second).toMatchObject({ status: 'completed', paymentStatus: 'paid' });
  expect(await balance()).toBe(0);

  const nobodys = await order(1, { customerId: null, complete: false, payments: paid(50_00) });
  const refused = await call(`POST /orders/${nobodys.id}/cancel`, stays);
  expect(refused.status).toBe(422);
});

test.each([
  { way: 'cash', refund: 'cash', cashCents: 8_00, balanceCents: 0 },
  { way: 'cash', refund: 'credit', cashCents: 0, balanceCents: 8_00 },
  { way: 'store_credit', refund: 'cash', cashCents: 0, balanceCents: -50_00 },
])(
  'the fee of a delivery that is fetched after all goes back as $refund where she paid by $way',
  async ({ way, refund, cashCents, balanceCents }) => {
    const { call, customerId, order, balance } = await begin();
    await call(`PATCH /customers/${customerId}`, { allowCredit: true });
    const delivery = { deliveryType: 'delivery', deliveryFeeCents: 8_00, complete: false };
    const { id } = await order(1, { ...delivery, payments: paid(58_00, way) });
    const withoutFee = { deliveryFeeCents: 0 };
    expect((await call(`PATCH /orders/${id}`, withoutFee)).status).toBe(422);
    for (const _ of [1, 2]) {
      const fetched = await call<Order>(`PATCH /orders/${id}`, { ...withoutFee, refund });
      expect(fetched.body).toMatchObject({
        totalCents: 50_00,
        dueCents: 0,
        returnedCents: 0,
        refundedCents: 8_00,
        refundedCashCents: cashCents,
      });
      expect(await balance()).toBe(balanceCents);
    }

    await call(`POST /orders/${id}/cancel`);
    expect(await balance()).toBe(0);
    const backCents = sumOf(takings.find(shop.api.db, { orderId: id }), (each) => each.netCents);
    expect(backCents).toBe(cashCents);
  },
);

test('a canceled sale counts for nobody', async () => {
  const { call, order } = await begin();
  const sold = await order(1, { payments: paid(50_00), couponCode: null });
  const canceled = await act(call, sold, 'cancel', { reason: 'Erro no lançamento' });
  expect(canceled).toMatchObject({ paymentStatus: 'refunded', paidCents: 0 });
  const { items } = (await call<PagedList<Customer>>('GET /customers?q=rosa&sort=recent')).body;
  expect(items[0]).toMatchObject({ ordersCount: 0, totalSpentCents: 0, lastPurchaseAt: null });
  expect((await call(`POST /orders/${sold.id}/cancel`)).status).toBe(409);
});

test('what is learned later leaves the rest of an order alone', async () => {
  const { call, order } = await begin();
  const delivery = { deliveryType: 'delivery', deliveryFeeCents: 8_00, notes: 'Portão azul' };
  const booked = await order(1, { ...delivery, complete: false, customerId: null });
  const [customer] = (await call<PagedList<Customer>>('GET /customers?q=joana')).body.items;
  const { body } = await call<Order>(`PATCH /orders/${booked.id}`, { customerId: customer?.id });
  expect(body).toEqual({
    ...booked,
    customerId: customer?.id,
    customerName: 'Joana Matos',
    customerPhone: customer?.phone,
    customerEmail: customer?.email,
  });
  const tracked = await call<Order>(`PATCH /orders/${booked.id}/shipping`, {
    carrier: 'Motoboy da loja',
    trackingCode: 'moto 12',
  });
  expect(tracked.body).toMatchObject({ trackingCode: 'MOTO12', totalCents: 58_00 });
  expect(tracked.body.events.at(-1)?.type).toBe('tracking_updated');
});

test('a customer who gave her number with the order keeps it when her record has none', async () => {
  const { call, order } = await begin();
  const { id } = await order(1, { complete: false, customerId: null });
  orders.change(shop.api.db, id, { customerPhone: '5511912345678' });
  const bia = (await call<Customer>('POST /customers', { name: 'Bia sem número' })).body;
  const { body } = await call<Order>(`PATCH /orders/${id}`, { customerId: bia.id });
  expect(body.customerPhone).toBe('5511912345678');
  expect((await call<Customer>(`GET /customers/${bia.id}`)).body.phone).toBe('5511912345678');
});

test('what she pays on her account settles her oldest purchase first', async () => {
  const { call, order } = await begin();
  const onAccount = [{ method: 'store_credit', methodId: 'fiado', amountCents: 50_00 }];
  const [first, second] = [
    await order(1, { payments: onAccount }),
    await order(1, { payments: onAccount }),
  ];
  await call(`POST /customers/${first.customerId}/account`, {
    type: 'payment',
    amountCents: 50_00,
    paymentMethod: 'cash',
  });
  const owed = async ({ id }: Order) =>
    (await call<Order>(`GET /orders/${id}`)).body.owedOnAccountCents;
  expect([await owed(first), await owed(second)]).toEqual([0, 50_00]);

  // A debt entered by hand comes last, so her earlier payments still count for her purchases.
  const account = `POST /customers/${first.customerId}/account`;
  await call(account, { type: 'payment', amountCents: 50_00, paymentMethod: 'credit_card' });
  const toCome = async () => (await call<XrayReport>('GET /finance/xray')).body.sold.toReceiveCents;
  const before = await toCome();
  await call(account, { type: 'charge', amountCents: 70_00 });
  expect([await owed(first), await owed(second), await toCome()]).toEqual([0, 0, before]);
  // The card payment is still expected from the bank, although she pays the other debt in cash.
  await call(account, { type: 'payment', amountCents: 70_00, paymentMethod: 'cash' });
  expect(await toCome()).toBe(before);
});

test.each([
  { debts: 'one after the other', atFirstCents: 100_00 },
  { debts: 'of which one grew later', atFirstCents: 20_00 },
])('goods of debts $debts are worth what she paid for them', async ({ atFirstCents }) => {
  const { call, customerId, order, balance } = await begin();
  const onAccount = (amountCents: number) => paid(amountCents, 'store_credit');
  const first = await order(2, { complete: false, payments: onAccount(atFirstCents) });
  const second = await order(1, { payments: onAccount(50_00) });
  await act(call, first, 'payments', { payments: onAccount(100_00 - atFirstCents) });
  await act(call, first, 'status', { status: 'completed' });
  const payment = { type: 'payment', amountCents: 60_00, paymentMethod: 'cash' };
  await call(`POST /customers/${customerId}/account`, payment);

  for (const { id, items } of [first, second]) {
    const [item] = items;
    const returned = [{ orderItemId: item?.id, quantity: item?.quantity }];
    await call(`POST /orders/${id}/returns`, { items: returned, refund: 'cash' });
  }
  const cash = [first, second].flatMap(({ id }) => entries.find(shop.api.db, { orderId: id }));
  expect([0 - sumOf(cash, signedCentsOf), await balance()]).toEqual([60_00, 0]);
});

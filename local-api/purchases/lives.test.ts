import {
  type AuditEntry,
  type PagedList,
  type PricePreview,
  type Product,
  type ProductsReport,
  type Purchase,
  type PurchaseItem,
  type PurchaseSummary,
  roundQty,
  type StockFeedMovement,
  type Supplier,
} from '@torvi/contracts';
import { afterEach, expect, test } from 'vitest';
import { Chance } from '../demo/chance.ts';
import { arrivals } from '../products/arrivals.ts';
import { migrateArrivals, migrateRealCosts } from '../products/costMigrations.ts';
import { products } from '../products/products.ts';
import { sale } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { wrongBalances } from '../testing/wrongBalances.ts';
import { purchases } from './purchases.ts';

const shop = testShop();
afterEach(() => expect(wrongBalances(shop.api.db)).toEqual([]));

async function register(call: Device, product: object = {}): Promise<Product> {
  const plain = { name: 'Calça', priceCents: 50_00, manageStock: true };
  return (await call<Product>('POST /products', { ...plain, ...product })).body;
}

const line = ({ id, name }: Product, quantity: number, unitCostCents: number) => ({
  productId: id,
  description: name,
  quantity,
  unitCostCents,
});

async function order(call: Device, purchase: object): Promise<Purchase> {
  const { id } = (await call<Purchase>('POST /purchases', purchase)).body;
  return (await call<Purchase>(`POST /purchases/${id}/confirm`)).body;
}

const owed = ({ payables }: Purchase) =>
  payables.map(({ amountCents, status }) => [amountCents, status]);

test('an order ends when all that is missing is taken out of it', async () => {
  const call = await shop.signedIn();
  const { id, items } = await order(call, { items: [line(await register(call), 8, 10_00)] });
  const [item] = items;
  await call(`POST /purchases/${id}/receive`, { items: [{ itemId: item?.id, receivedQty: 5 }] });
  const { body } = await call<Purchase>(`PATCH /purchases/${id}`, {
    items: [{ ...item, quantity: 5 }],
  });
  expect(body).toMatchObject({ status: 'received', receivedPercent: 100 });
  expect(body.receivedByName).not.toBeNull();
  expect(owed(body)).toEqual([[50_00, 'pending']]);
});

test('what never came has no say in the costs, and can be taken out of what is owed', async () => {
  const call = await shop.signedIn();
  const product = { costCents: 10_00, initialStock: 10 };
  const [trousers, skirt] = [await register(call, product), await register(call, product)];
  const { id, items } = await order(call, {
    items: [
      line(trousers, 10, 30_00),
      line(skirt, 5, 30_00),
      { ...line(trousers, 2, 120_00), unit: 'cx' },
    ],
  });
  const costs = async () =>
    (await call<PricePreview>(`GET /purchases/${id}/price-preview`)).body.rows.map(
      ({ productId, averageCostCents, status }) => [productId, averageCostCents, status],
    );
  // (10 × 10,00 + 10 × 30,00) ÷ 20. The line in boxes doesn't count.
  expect(await costs()).toEqual([
    [trousers.id, 20_00, 'expected'],
    [skirt.id, 16_67, 'expected'],
  ]);

  const [first] = items;
  const arrived = [{ itemId: first?.id, receivedQty: 5 }];
  await call(`POST /purchases/${id}/receive`, { items: arrived, finish: true });
  expect(await costs()).toEqual([[trousers.id, 16_67, 'received']]);

  const change = (quantity: number, ...others: object[]) =>
    call<Purchase>(`PATCH /purchases/${id}`, { items: [{ ...first, quantity }, ...others] });
  expect((await change(50)).status).toBe(422);
  // Skirts can't replace the trousers that never came.
  expect((await change(5, line(skirt, 5, 30_00))).status).toBe(422);
  const { body } = await change(5);
  expect(body.status).toBe('received');
  expect(owed(body)).toEqual([[150_00, 'pending']]);
});

test('a wrong cost can be corrected after everything has arrived, unless it is paid', async () => {
  const call = await shop.signedIn();
  const shirt = await register(call);
  const { id, items, payables } = await order(call, { items: [line(shirt, 10, 200_00)] });
  const [item] = items;
  await call(`POST /purchases/${id}/receive`, { items: [{ itemId: item?.id, receivedQty: 10 }] });
  const cost = (unitCostCents: number) =>
    call<Purchase>(`PATCH /purchases/${id}`, { items: [{ ...item, unitCostCents }] });
  expect(owed((await cost(20_00)).body)).toEqual([[200_00, 'pending']]);
  await call(`POST /finance/entries/${payables[0]?.id}/pay`, {});
  expect((await cost(10_00)).status).toBe(409);
  await call(`POST /finance/entries/${payables[0]?.id}/unpay`, {});
  expect(owed((await cost(10_00)).body)).toEqual([[100_00, 'pending']]);
  expect((await call<Product>(`GET /products/${shirt.id}`)).body.costCents).toBe(10_00);
});

test('what came before anybody knew its cost gets it in its purchase, and is owed from then on', async () => {
  const call = await shop.signedIn();
  const shirt = await register(call);
  const { id, items } = await order(call, { items: [line(shirt, 10, 0)] });
  const [item] = items;
  await call(`POST /purchases/${id}/receive`, { items: [{ itemId: item?.id, receivedQty: 10 }] });
  const priced = { items: [{ ...item, unitCostCents: 12_00 }] };
  expect(owed((await call<Purchase>(`PATCH /purchases/${id}`, priced)).body)).toEqual([
    [120_00, 'pending'],
  ]);
  expect((await call<Product>(`GET /products/${shirt.id}`)).body.costCents).toBe(12_00);
});

test('the pieces that are still there take their share of a corrected cost', async () => {
  const call = await shop.signedIn();
  const trousers = await register(call, { costCents: 10_00, initialStock: 10 });
  const { id, items } = await order(call, { items: [line(trousers, 10, 200_00)] });
  const [item] = items;
  await call(`POST /purchases/${id}/receive`, { items: [{ itemId: item?.id, receivedQty: 10 }] });
  const correct = (unitCostCents: number) =>
    call(`PATCH /purchases/${id}`, { items: [{ ...item, unitCostCents }] });
  const costs = async () => {
    const { costCents, lastCostCents } = (await call<Product>(`GET /products/${trousers.id}`)).body;
    return [costCents, lastCostCents];
  };
  // (10 × 10,00 + 10 × 200,00) ÷ 20
  expect(await costs()).toEqual([105_00, 200_00]);
  await call('POST /orders', sale(trousers, 50_00));
  await correct(20_00);
  expect(await costs()).toEqual([15_00, 20_00]);

  const entry = { type: 'entry', quantity: 19, unitCostCents: 25_00 };
  await call(`POST /products/${trousers.id}/stock-movements`, entry);
  expect(await costs()).toEqual([20_00, 20_00]);
  // At the corrected cost, the first 19 pieces cost R$ 20,00 each: (19 × 20,00 + 19 × 25,00) ÷ 38.
  await correct(30_00);
  expect(await costs()).toEqual([22_50, 30_00]);

  await call(`PATCH /products/${trousers.id}`, { costCents: 18_00 });
  await correct(40_00);
  expect(await costs()).toEqual([18_00, 40_00]);
});

test('one purchase after another, and one of two equal lines, can be corrected', async () => {
  const call = await shop.signedIn();
  const trousers = await register(call);
  const arrive = async (...lines: object[]) => {
    const { id, items } = await order(call, { items: lines });
    const arrived = items.map(({ id: itemId, quantity }) => ({ itemId, receivedQty: quantity }));
    return (await call<{ purchase: Purchase }>(`POST /purchases/${id}/receive`, { items: arrived }))
      .body.purchase;
  };
  const costAfter = async ({ id }: Purchase, change: object) => {
    await call(`PATCH /purchases/${id}`, change);
    return (await call<Product>(`GET /products/${trousers.id}`)).body.costCents;
  };
  const first = await arrive(line(trousers, 10, 30_00));
  const second = await arrive(line(trousers, 5, 30_00), line(trousers, 5, 30_00));
  expect(await costAfter(first, { freightCents: 100_00 })).toBe(35_00);
  expect(await costAfter(second, { freightCents: 100_00 })).toBe(40_00);
  // 5 of the 20 pieces cost R$ 8,00 more, so the average rises by R$ 2,00.
  const [one, other] = second.items;
  const items = [one, { ...other, unitCostCents: 38_00 }];
  expect(await costAfter(second, { items })).toBe(42_00);
});

test('a line that was added after others had come can be corrected', async () => {
  const call = await shop.signedIn();
  const trousers = await register(call, { costCents: 10_00, initialStock: 10 });
  const { id, items } = await order(call, { items: [line(trousers, 11, 20_00)] });
  const [first] = items;
  const change = async (...lines: object[]) =>
    (await call<Purchase>(`PATCH /purchases/${id}`, { items: lines })).body.items;
  const receive = (item: PurchaseItem | undefined, receivedQty: number) =>
    call(`POST /purchases/${id}/receive`, { items: [{ itemId: item?.id, receivedQty }] });
  await receive(first, 10);
  const [, added] = await change(first ?? {}, line(trousers, 20, 200_00));
  await receive(added, 20);
  await change(first ?? {}, { ...added, unitCostCents: 20_00 });
  // (10 × 10,00 + 30 × 20,00) ÷ 40
  expect((await call<Product>(`GET /products/${trousers.id}`)).body.costCents).toBe(17_50);
});

test('a cost can be corrected although a size with a cost of its own was given up', async () => {
  const call = await shop.signedIn();
  const options = [{ name: 'Tamanho', values: ['P', 'G'] }];
  const small = { name: 'P', options: { Tamanho: 'P' } };
  const large = { name: 'G', options: { Tamanho: 'G' }, costCents: 90_00 };
  const shirt = await register(call, { options, variants: [small, large] });
  const [kept, givenUp] = shirt.variants;
  const { id, items } = await order(call, {
    items: [
      { ...line(shirt, 10, 220_00), variantId: kept?.id },
      { ...line(shirt, 10, 100_00), variantId: givenUp?.id },
    ],
  });
  const arrived = items.map((item) => ({ itemId: item.id, receivedQty: 10 }));
  await call(`POST /purchases/${id}/receive`, { items: arrived });
  await call(`PATCH /products/${shirt.id}`, { variants: [kept] });
  const [wrong, right] = items;
  await call(`PATCH /purchases/${id}`, { items: [{ ...wrong, unitCostCents: 40_00 }, right] });
  expect((await call<Product>(`GET /products/${shirt.id}`)).body.costCents).toBe(40_00);
});

test('purchases that an older database has received can be corrected', async () => {
  const { db } = shop.api;
  const call = await shop.signedIn();
  const trousers = await register(call, { costCents: 10_00, initialStock: 10 });
  const { id, items } = await order(call, { items: [line(trousers, 10, 200_00)] });
  const [item] = items;
  await call(`POST /purchases/${id}/receive`, { items: [{ itemId: item?.id, receivedQty: 10 }] });
  const kept = purchases.get(db, id)?.items.map((each) => ({ ...each, costBeforeCents: 10_00 }));
  purchases.change(db, id, { items: kept });
  for (const product of arrivals.all(db)) arrivals.remove(db, product.id);

  migrateArrivals(db);
  await call(`PATCH /purchases/${id}`, { items: [{ ...item, unitCostCents: 20_00 }] });
  expect((await call<Product>(`GET /products/${trousers.id}`)).body.costCents).toBe(15_00);
});

test('what nobody counts costs what was corrected, too', async () => {
  const call = await shop.signedIn();
  const thread = await register(call, { name: 'Linha', manageStock: false });
  await call('POST /orders', sale(thread, 50_00));
  const { id, items } = await order(call, { items: [line(thread, 10, 30_00)] });
  await call(`POST /purchases/${id}/receive`, {
    items: [{ itemId: items[0]?.id, receivedQty: 10 }],
  });
  await call(`PATCH /purchases/${id}`, { freightCents: 100_00 });
  expect((await call<Product>(`GET /products/${thread.id}`)).body.costCents).toBe(40_00);
});

test('what nobody counts any more costs what it came at the last time', async () => {
  const call = await shop.signedIn();
  const thread = await register(call, { costCents: 10_00, initialStock: 10 });
  await call(`PATCH /products/${thread.id}`, { manageStock: false });
  const { id, items } = await order(call, { items: [line(thread, 10, 20_00)] });
  await call(`POST /purchases/${id}/receive`, {
    items: [{ itemId: items[0]?.id, receivedQty: 10 }],
  });
  expect((await call<Product>(`GET /products/${thread.id}`)).body.costCents).toBe(20_00);
});

test('a lens that is replaced for free leaves the cost of the next one as it was', async () => {
  const call = await shop.signedIn();
  const lens = await register(call);
  const arrive = async (quantity: number, unitCostCents: number) => {
    const { id, items } = await order(call, { items: [line(lens, quantity, unitCostCents)] });
    const preview = (await call<PricePreview>(`GET /purchases/${id}/price-preview`)).body;
    const arrived = [{ itemId: items[0]?.id, receivedQty: quantity }];
    await call(`POST /purchases/${id}/receive`, { items: arrived });
    const { costCents } = (await call<Product>(`GET /products/${lens.id}`)).body;
    expect(preview.rows[0]?.averageCostCents).toBe(costCents);
    return costCents;
  };
  expect(await arrive(1, 80_00)).toBe(80_00);
  expect(await arrive(1, 0)).toBe(80_00);
  await call('POST /orders', sale(lens, 100_00, { items: [{ productId: lens.id, quantity: 2 }] }));
  expect(await arrive(1, 0)).toBe(80_00);
  // Older versions stored 0 as the cost after a free piece. The migration restores the real cost.
  const { db } = shop.api;
  products.change(db, lens.id, { costCents: 0 });
  migrateRealCosts(db);
  expect(products.get(db, lens.id)?.costCents).toBe(80_00);
  // A user who enters 0 as the cost makes the cost unknown.
  await call(`PATCH /products/${lens.id}`, { costCents: 0 });
  expect(await arrive(1, 0)).toBe(null);
});

test('an order can be changed although a variant of it was given up', async () => {
  const call = await shop.signedIn();
  const options = [{ name: 'Tamanho', values: ['P', 'M'] }];
  const variants = ['P', 'M'].map((name) => ({ name, options: { Tamanho: name } }));
  const shirt = await register(call, { options, variants });
  const { id, items } = await order(call, {
    items: shirt.variants.map((variant) => ({ ...line(shirt, 4, 10_00), variantId: variant.id })),
  });
  const [small, medium] = items;
  await call(`POST /purchases/${id}/receive`, { items: [{ itemId: small?.id, receivedQty: 2 }] });
  await call(`PATCH /products/${shirt.id}`, { variants: shirt.variants.slice(1) });
  const { body } = await call<Purchase>(`PATCH /purchases/${id}`, {
    items: [{ ...small, quantity: 2 }, medium],
  });
  expect(owed(body)).toEqual([[60_00, 'pending']]);
  expect(body.items).toMatchObject([{ needsLink: true, receivedQty: 2 }, { needsLink: false }]);
});

test('what the books say of a payable outlives a change of its purchase', async () => {
  const call = await shop.signedIn();
  const trousers = await register(call);
  const installments = [
    { dueDate: '2027-01-10', amountCents: 40_00 },
    { dueDate: '2027-02-10', amountCents: 60_00 },
  ];
  const { id, payables } = await order(call, { items: [line(trousers, 10, 10_00)], installments });
  const [first, second] = payables.map((payable) => `/finance/entries/${payable.id}`);
  await call(`PATCH ${first}`, { dueDate: '2027-01-15', documentNumber: 'Boleto 77' });
  await call(`POST ${first}/pay`, {});
  await call(`PATCH ${second}`, { dueDate: '2027-03-01' });

  const change = { notes: 'Entrega pela manhã', invoiceNumber: null };
  const { status, body } = await call<Purchase>(`PATCH /purchases/${id}`, change);
  expect(status).toBe(200);
  expect(body.installments).toEqual([
    { dueDate: '2027-01-15', amountCents: 40_00, paid: true },
    { dueDate: '2027-03-01', amountCents: 60_00, paid: false },
  ]);
  const entries = (await call<{ items: object[] }>('GET /finance/entries?q=boleto')).body.items;
  expect(entries).toMatchObject([{ documentNumber: 'Boleto 77', categoryName: 'Fornecedores' }]);
});

test('what is paid of a canceled purchase is not owed again when its payment is taken back', async () => {
  const call = await shop.signedIn();
  const { id, payables } = await order(call, { items: [line(await register(call), 1, 10_00)] });
  const entry = `/finance/entries/${payables[0]?.id}`;
  await call(`POST ${entry}/pay`, {});
  await call(`POST /purchases/${id}/cancel`, {});
  await call(`POST ${entry}/unpay`);
  expect(owed((await call<Purchase>(`GET /purchases/${id}`)).body)).toEqual([[10_00, 'canceled']]);
});

test('a down payment that was not made after all is owed again', async () => {
  const call = await shop.signedIn();
  const installments = [
    { dueDate: '2027-01-10', amountCents: 40_00, paid: true },
    { dueDate: '2027-02-10', amountCents: 60_00 },
  ];
  const items = [line(await register(call), 10, 10_00)];
  const { id, payables } = await order(call, { items, installments });
  expect(payables[0]).toMatchObject({ status: 'paid' });
  const [first, second] = installments;
  const unpaid = { installments: [{ ...first, paid: false }, second] };
  expect(owed((await call<Purchase>(`PATCH /purchases/${id}`, unpaid)).body)).toEqual([
    [40_00, 'pending'],
    [60_00, 'pending'],
  ]);
});

test('a new product has a balance from its first receipt on, unless it was sold before', async () => {
  const call = await shop.signedIn();
  const options = [{ name: 'Tamanho', values: ['P', 'M'] }];
  const variants = ['P', 'M'].map((name) => ({ name, options: { Tamanho: name } }));
  const shirt = await register(call, { manageStock: false, options, variants });
  const belt = await register(call, { manageStock: false });
  await call('POST /orders', sale(belt, 50_00));
  const { id, items } = await order(call, {
    items: [
      ...shirt.variants.map((variant) => ({ ...line(shirt, 4, 10_00), variantId: variant.id })),
      line(belt, 2, 10_00),
    ],
  });
  expect(items.map(({ entersStock }) => entersStock)).toEqual([true, true, false]);
  await call(`POST /purchases/${id}/receive`, {
    items: items.map((item) => ({ itemId: item.id, receivedQty: item.quantity })),
  });
  const read = async ({ id: productId }: Product) =>
    (await call<Product>(`GET /products/${productId}`)).body;
  expect(await read(shirt)).toMatchObject({ manageStock: true, stock: 8 });
  expect(await read(belt)).toMatchObject({ manageStock: false, stock: 0 });
});

test('no list leads to the page of a deleted product', async () => {
  const call = await shop.newShop();
  const belt = await register(call);
  const { id, items } = await order(call, { items: [line(belt, 1, 10_00)] });
  await call(`POST /purchases/${id}/receive`, {
    items: [{ itemId: items[0]?.id, receivedQty: 1 }],
  });
  await call('POST /orders', sale(belt, 50_00));
  const linked = async () => [
    (await call<Purchase>(`GET /purchases/${id}`)).body.movements[0]?.productId,
    (await call<PagedList<StockFeedMovement>>('GET /stock/movements')).body.items[0]?.productId,
    (await call<ProductsReport>('GET /reports/products')).body.items[0]?.productId,
  ];
  expect(await linked()).toEqual([belt.id, belt.id, belt.id]);
  await call(`DELETE /products/${belt.id}`);
  expect(await linked()).toEqual([null, null, null]);
});

test('without a plan, only what is not paid yet is owed', async () => {
  const call = await shop.signedIn();
  const trousers = await register(call);
  const { id, items, payables } = await order(call, { items: [line(trousers, 10, 10_00)] });
  await call(`POST /finance/entries/${payables[0]?.id}/pay`, {});
  const change = (quantity: number) =>
    call<Purchase>(`PATCH /purchases/${id}`, { items: [{ ...items[0], quantity }] });
  expect(owed((await change(12)).body)).toEqual([
    [100_00, 'paid'],
    [20_00, 'pending'],
  ]);
  const refused = await change(9);
  expect(refused.body.error.message).toBe(
    'Já foram pagos R$ 100,00, e a compra custaria só R$ 90,00.',
  );
});

test('variants of nearly the same cost share that of the first, as the forecast said', async () => {
  const call = await shop.signedIn();
  const options = [{ name: 'Tamanho', values: ['P', 'M'] }];
  const variants = ['P', 'M'].map((name) => ({ name, options: { Tamanho: name } }));
  const [p, m] = variants;
  const shirt = await register(call, {
    costCents: 1_00,
    options,
    variants: [{ ...p, stock: 3 }, m],
  });
  const [small, medium] = shirt.variants.map(({ id }) => id);
  const { id, items } = await order(call, {
    items: [
      { ...line(shirt, 1, 1_02), variantId: small },
      { ...line(shirt, 1, 1_00), variantId: medium },
    ],
  });
  const costs = async () =>
    (await call<{ rows: object[] }>(`GET /purchases/${id}/price-preview`)).body.rows;
  // Size P costs (3 × 1,00 + 1,02) ÷ 4 = 1,005, rounded to 1,01. Size M came at 1,00, which is near enough to share
  // that cost.
  const cost = { previousCostCents: 1_00, averageCostCents: 1_01 };
  expect(await costs()).toMatchObject([cost, cost]);
  await call(`POST /purchases/${id}/receive`, {
    items: items.map((item) => ({ itemId: item.id, receivedQty: 1 })),
  });
  expect((await call<Product>(`GET /products/${shirt.id}`)).body.costCents).toBe(1_01);
  expect(await costs()).toMatchObject([cost, cost]);
});

test('purchases follow the name of their supplier, and the log tells only of lines that changed', async () => {
  const call = await shop.signedIn();
  const trousers = await register(call);
  const { id: supplierId } = (await call<Supplier>('POST /suppliers', { name: 'Malhas' })).body;
  const items = [line(trousers, 1, 10_00), line(trousers, 2, 10_00)];
  const { id, items: saved } = await order(call, { supplierId, items });
  await call(`PATCH /suppliers/${supplierId}`, { name: 'Tecelagem Aurora' });
  const found = (await call<PagedList<PurchaseSummary>>('GET /purchases?q=aurora')).body.items;
  expect(found).toMatchObject([{ id, supplierName: 'Tecelagem Aurora' }]);

  const [first, second] = saved;
  await call(`PATCH /purchases/${id}`, { items: [first, { ...second, quantity: 3 }] });
  const [entry] = (await call<PagedList<AuditEntry>>('GET /audit?')).body.items;
  expect(entry).toMatchObject({
    action: 'purchase.updated',
    changes: { items: { from: [{ quantity: 2 }], to: [{ quantity: 3 }] } },
  });
});

test('whatever is done in whatever order, stock and debts are those of the purchase', async () => {
  const call = await shop.signedIn();
  const chance = new Chance();
  const goods = [await register(call), await register(call, { name: 'Tecido', unit: 'kg' })];
  const newLine = () => {
    const product = chance.any(goods) ?? goods[0];
    const bought = product && line(product, chance.upTo(80) / 8, chance.upTo(9_999));
    return { ...bought, unit: product?.unit, discountCents: chance.upTo(50) };
  };
  let { body: purchase } = await call<Purchase>('POST /purchases', { items: [newLine()] });
  const ends = new Set<string>();

  for (let step = 0; step < 250; step++) {
    const address = `/purchases/${purchase.id}`;
    const kept = purchase.items.filter(() => !chance.isOneIn(5));
    const quantities = purchase.items.map(({ id, quantity }) => ({
      itemId: id,
      receivedQty: roundQty(quantity * chance.next() * 1.3),
    }));
    const open = purchase.payables.find(({ status }) => status === 'pending');
    const requests: [string, object?][] = [
      [`PATCH ${address}`, { items: [...kept, newLine()], freightCents: chance.upTo(3_000) }],
      [
        `PATCH ${address}`,
        { items: kept.map((item) => ({ ...item, quantity: item.receivedQty || 1 })) },
      ],
      [`POST ${address}/confirm`],
      [`POST ${address}/receive`, { items: quantities, finish: chance.isOneIn(9) }],
      [`POST ${address}/receive`, { items: quantities }],
      ...(open ? [[`POST /finance/entries/${open.id}/pay`, {}] as [string, object]] : []),
      ...(chance.isOneIn(4) ? [[`POST ${address}/cancel`, {}] as [string, object]] : []),
    ];
    const [request, body] = chance.any(requests) ?? [`GET ${address}`];
    for (let sent = 0; sent < chance.upTo(2); sent++) await call(request, body);
    purchase = (await call<Purchase>(`GET ${address}`)).body;
    expectRight(purchase, request);

    if (purchase.status === 'ordered' || purchase.status === 'draft') continue;
    ends.add(purchase.status);
    purchase = (await call<Purchase>('POST /purchases', { items: [newLine(), newLine()] })).body;
  }
  expect([...ends].sort()).toEqual(['canceled', 'received']);
});

function expectRight(purchase: Purchase, after: string) {
  const { status, items, movements, payables, totalCents } = purchase;
  const sum = (list: readonly number[]) => roundQty(list.reduce((all, each) => all + each, 0));
  const received = sum(items.map(({ receivedQty }) => receivedQty));
  expect(sum(movements.map(({ quantity }) => quantity)), after).toBe(received);
  expect(items.every((item) => item.receivedQty <= item.quantity)).toBe(true);

  const inForce = payables.filter((payable) => payable.status !== 'canceled');
  const debtCents = sum(inForce.map(({ amountCents }) => amountCents));
  if (status === 'draft') expect(payables).toEqual([]);
  else if (status === 'canceled')
    expect(inForce.every((each) => each.status === 'paid')).toBe(true);
  else expect(debtCents, after).toBe(totalCents);
}

/*
 * Drives purchases through the shop's API and checks what each step leaves in stock, costs,
 * payables and prices. The helpers at the top create a product with known stock, build a line from
 * it, save a purchase and read the product back, and the tests add direct calls where a refusal is
 * expected. Some tests confirm a draft before goods arrive, while others receive it directly.
 * Quantities sent to `receive` are running totals per line, which lets a test repeat or shuffle
 * receipts and still expect exact figures.
 */
import type {
  AuditEntry,
  Customer,
  DuplicateInvoice,
  Order,
  PagedList,
  PricePreview,
  Product,
  Purchase,
  PurchaseReceiveResult,
  Supplier,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { sale } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { wrongBalances } from '../testing/wrongBalances.ts';

const shop = testShop();

/** Registers a product with 10 pieces in stock that cost R$ 20,00 each. */
async function addProduct(call: Device, name = 'Calça'): Promise<Product> {
  // These 10 pieces at 20,00 are the base of later figures: 8 more make a stock of 18, and the
  // average cost mixes old and new.
  const product = { name, priceCents: 5000, costCents: 2000, manageStock: true, initialStock: 10 };
  return (await call<Product>('POST /products', product)).body;
}

const line = ({ id, name }: Product, quantity: number, unitCostCents: number) => ({
  productId: id,
  description: name,
  quantity,
  unitCostCents,
});

async function buy(call: Device, purchase: object): Promise<Purchase> {
  return (await call<Purchase>('POST /purchases', purchase)).body;
}

const read = async (call: Device, { id }: Product) =>
  (await call<Product>(`GET /products/${id}`)).body;

test('freight and discount reach the average cost, over two receipts from two devices', async () => {
  const counter = await shop.signedIn();
  const stockroom = await shop.signedIn('gerente@loja.example');
  const [trousers, shirt] = [await addProduct(counter), await addProduct(counter, 'Camisa')];
  // 8 × 30 + 4 × 15 = 300; freight 30 − discount 15 adds 5 %: 31,50 and 15,75 each.
  const { id } = await buy(counter, {
    items: [line(trousers, 8, 3000), line(shirt, 4, 1500)],
    freightCents: 3000,
    discountCents: 1500,
  });
  // Confirming books what is owed: 30000 + 3000 − 1500 = 31500 cents, as one payable because no
  // installments were sent.
  const { body: ordered } = await counter<Purchase>(`POST /purchases/${id}/confirm`);
  expect(ordered).toMatchObject({ status: 'ordered', totalCents: 31_500 });
  expect(ordered.payables).toMatchObject([{ amountCents: 31_500, status: 'pending' }]);
  // The extra 15,00 is shared by value: 12,00 for the line of 240,00 and 3,00 for the line of
  // 60,00. Over 8 and 4 pieces that is 1,50 and 0,75 more each.
  expect(ordered.items.map((item) => item.landedUnitCostCents)).toEqual([3150, 1575]);
  expect((await counter(`POST /purchases/${id}/confirm`)).status).toBe(409);

  const [first, second] = ordered.items.map((item) => item.id);
  // `quantities` holds the totals received so far of trousers and shirts, not the pieces of this
  // delivery. `receivePurchase` books only what exceeds the quantity already saved.
  const receive = async (call: Device, quantities: [number, number]) => {
    const items = [first, second].map((itemId, i) => ({ itemId, receivedQty: quantities[i] }));
    return (await call<PurchaseReceiveResult>(`POST /purchases/${id}/receive`, { items })).body;
  };
  // 8 of 12 pieces is 66.7 %, rounded to 67; by value it would be 80 %.
  expect((await receive(stockroom, [8, 0])).purchase).toMatchObject({
    status: 'ordered',
    receiveProgress: 'partial',
    receivedPercent: 67,
    can: { cancel: false, receive: true },
  });
  // (10 × 20,00 + 8 × 31,50) ÷ 18 = 25,11
  expect(await read(counter, trousers)).toMatchObject({ stock: 18, costCents: 2511 });

  // This device doesn't know yet that the trousers have arrived, so it sends 0 for them.
  const { received, purchase } = await receive(counter, [0, 4]);
  // 0 − 8 is negative, so the trousers are skipped and keep their 8 pieces. The 4 shirts are new
  // and complete the purchase.
  expect(received).toEqual([{ itemId: second, quantity: 4 }]);
  expect(purchase).toMatchObject({ status: 'received', receivedPercent: 100 });
  // (10 × 20,00 + 4 × 15,75) ÷ 14 = 18,79
  expect(await read(counter, shirt)).toMatchObject({ stock: 14, costCents: 1879 });
  // Repeating the full totals on a completed purchase is no error: it returns before anything is
  // booked, unlike the second confirm, which is a conflict.
  expect((await receive(counter, [8, 4])).received).toEqual([]);
  expect(await read(counter, trousers)).toMatchObject({ stock: 18, lastCostCents: 3150 });
  expect(wrongBalances(shop.api.db)).toEqual([]);
});

test('neither a lent nor a packed piece is taken off the first delivery that is counted', async () => {
  const call = await shop.newShop();
  // Without stock control at the start, the delivery below is the one at which `prepareArrival`
  // turns it on and calls `takePromised`.
  const goods = { name: 'Vestido', priceCents: 5000, manageStock: false };
  const dress = (await call<Product>('POST /products', goods)).body;
  const customerId = (await call<Customer>('POST /customers', { name: 'Ana' })).body.id;
  const items = [{ productId: dress.id, quantity: 1 }];
  const lent = (await call<Order>('POST /orders', { items, conditional: {}, customerId })).body;
  const packed = (await call<Order>('POST /orders', { items, complete: false })).body;
  for (const status of ['confirmed', 'in_progress', 'ready']) {
    await call(`POST /orders/${packed.id}/status`, { status });
  }
  const purchase = await buy(call, { items: [line(dress, 5, 2000)] });
  const arrived = [{ itemId: purchase.items[0]?.id, receivedQty: 5 }];
  await call(`POST /purchases/${purchase.id}/receive`, { items: arrived });
  // Both pieces had left the shelf before counting began, so all 5 new ones remain. Deducting them
  // would leave 3.
  expect(await read(call, dress)).toMatchObject({ manageStock: true, stock: 5 });

  // The lent piece comes back and the packed one is released. Neither was in the counted stock, so
  // each adds one: 5 + 1 + 1 = 7.
  const returned = [{ orderItemId: lent.items[0]?.id, quantity: 1 }];
  await call(`POST /orders/${lent.id}/conditional/close`, { returned });
  await call(`POST /orders/${packed.id}/cancel`, {});
  expect(await read(call, dress)).toMatchObject({ stock: 7 });
});

test('what is owed follows the order until it is paid, and what arrived stays in it', async () => {
  const call = await shop.signedIn();
  const product = await addProduct(call);
  const installments = [
    { dueDate: '2027-01-10', amountCents: 40_000, paid: true },
    { dueDate: '2027-02-10', amountCents: 60_000 },
  ];
  const items = [line(product, 8, 10_000), line(product, 2, 10_000)];
  const draft = await buy(call, { items, installments });
  const { payables } = (await call<Purchase>(`POST /purchases/${draft.id}/confirm`)).body;
  expect(payables).toMatchObject([
    { installment: 1, installments: 2, amountCents: 40_000, status: 'paid' },
    { installment: 2, amountCents: 60_000, status: 'pending' },
  ]);

  // The second line, worth R$ 200,00, is removed, because it will never come.
  const [kept] = draft.items;
  // Sends the kept line with its id, unless `purchase` brings its own `items`, which win because
  // they are spread last.
  const change = (purchase: object) =>
    call<Purchase>(`PATCH /purchases/${draft.id}`, { items: [kept], ...purchase });
  // Without the second line the total falls to 800,00, but the saved installments still add up to
  // 1.000,00. The change is refused until a matching plan is sent with it.
  expect((await change({})).body.error.message).toContain('As parcelas somam R$ 1.000,00');
  const unpaid = [{ dueDate: '2027-02-10', amountCents: 80_000 }];
  expect((await change({ installments: unpaid })).body.error.message).toContain('já foi paga');
  const rest = { dueDate: '2027-02-10', amountCents: 40_000 };
  // The paid 400,00 stays as it was, and only the open part shrinks, from 600,00 to 400,00.
  const { body } = await change({ installments: [installments[0], rest] });
  expect(body.payables.map(({ amountCents, status }) => [amountCents, status])).toEqual([
    [40_000, 'paid'],
    [40_000, 'pending'],
  ]);

  await call(`POST /purchases/${draft.id}/receive`, {
    items: [{ itemId: kept?.id, receivedQty: 1 }],
  });
  // Half a piece is less than the one that has arrived, so `demandWhatArrived` refuses the change.
  expect((await change({ items: [{ ...kept, quantity: 0.5 }] })).status).toBe(422);
  // This line has no id, so it counts as new, and the line with the received piece would
  // disappear.
  expect((await change({ items: [line(product, 8, 10_000)] })).status).toBe(422);
  expect((await call(`POST /purchases/${draft.id}/cancel`, {})).status).toBe(409);
});

test('lines without a product, or in another unit, wait until they are put right', async () => {
  const call = await shop.signedIn();
  const product = await addProduct(call);
  // The first line has no product and the second has a unit that differs from the product's, so
  // `goodsOf` blocks both. Only the third can enter the stock.
  const { id, items, issues } = await buy(call, {
    items: [
      { description: 'CALCA SARJA', quantity: 2, unitCostCents: 1000 },
      { ...line(product, 1, 12_000), unit: 'cx' },
      line(product, 3, 1000),
    ],
  });
  expect(issues).toEqual(['Vincule 1 item ao cadastro.', 'Ajuste a unidade de 1 item.']);
  const all = items.map((item) => ({ itemId: item.id, receivedQty: item.quantity }));
  const { body } = await call<PurchaseReceiveResult>(`POST /purchases/${id}/receive`, {
    items: all,
  });
  // A draft that is received at once has to be paid as well.
  expect(body).toMatchObject({ received: [{ quantity: 3 }], payablesCreated: 1 });
  // The whole purchase is owed, blocked lines included: 2 × 10,00 + 120,00 + 3 × 10,00 = 170,00.
  // It stays `ordered` because two lines haven't arrived.
  expect(body.purchase).toMatchObject({ status: 'ordered', payables: [{ amountCents: 17_000 }] });
  expect((await read(call, product)).stock).toBe(13);
});

test('the same invoice is entered once, unless its purchase was given up', async () => {
  const call = await shop.signedIn();
  const invoiceKey = '3526 0412 3456 7800 0195 5500 1000 0012 3410 0001 2349';
  const first = await buy(call, { invoiceKey });
  const again = await call('POST /purchases', { invoiceKey: invoiceKey.replaceAll(' ', '') });
  expect(again.status).toBe(409);
  expect(again.body.error.details).toEqual({
    reason: 'DUPLICATE_INVOICE',
    purchaseId: first.id,
    purchaseNumber: first.number,
  } satisfies DuplicateInvoice);
  await call(`POST /purchases/${first.id}/cancel`, {});
  expect((await call('POST /purchases', { invoiceKey })).status).toBe(200);

  const supplierId = (await call<Supplier>('POST /suppliers', { name: 'Malhas' })).body.id;
  const key = (digit: string) => digit.repeat(44);
  const enter = async (invoice: object) =>
    (await call('POST /purchases', { supplierId, ...invoice })).status;
  expect(await enter({ invoiceNumber: '1520', invoiceKey: key('1') })).toBe(200);
  // `invoiceNumberKey` drops the leading zeros, and since this entry has no invoice key, supplier
  // and number decide.
  expect(await enter({ invoiceNumber: '001520' })).toBe(409);
  // An invoice of another series may have the same number.
  expect(await enter({ invoiceNumber: '1520', invoiceKey: key('2') })).toBe(200);

  const find = async (q: string) =>
    (await call<PagedList<unknown>>(`GET /purchases?q=${encodeURIComponent(q)}`)).body.total;
  expect(await find('NF 1520')).toBe(2);
  expect(await find(`#${first.number}`)).toBe(1);
});

test('new prices hold at once, and sellers and other stores see no purchases', async () => {
  const owner = await shop.signedIn();
  const product = await addProduct(owner);
  const { id } = await buy(owner, { items: [line(product, 10, 4000)] });
  // Nothing has arrived yet, so the preview reckons with the expected delivery: (10 × 20,00 + 10 ×
  // 40,00) ÷ 20 = 30,00.
  const { body } = await owner<{ rows: object[] }>(`GET /purchases/${id}/price-preview`);
  expect(body.rows).toMatchObject([
    { previousCostCents: 2000, averageCostCents: 3000, lastCostCents: 4000, status: 'expected' },
  ]);
  const items = [{ productId: product.id, variantId: null, priceCents: 7990 }];
  const apply = () => owner(`POST /purchases/${id}/apply-prices`, { items });
  expect((await apply()).body).toEqual({ updated: 1 });
  expect((await apply()).body).toEqual({ updated: 0 });
  expect((await read(owner, product)).priceCents).toBe(7990);
  const [entry] = (await owner<PagedList<AuditEntry>>('GET /audit?')).body.items;
  const changes = { priceCents: { from: product.priceCents, to: 7990 } };
  expect(entry).toMatchObject({ summary: product.name, changes });

  const seller = await shop.signedIn('vendas@loja.example');
  for (const address of [
    'GET /purchases',
    `GET /purchases/${id}`,
    `POST /purchases/${id}/confirm`,
  ]) {
    expect((await seller(address)).status, address).toBe(403);
  }
  const { companies } = (await owner<{ companies: { id: string }[] }>('GET /auth/me')).body;
  // From the owner's other store the purchase isn't found at all, while a seller of its own store
  // is forbidden to see it.
  await owner('POST /auth/switch-company', { companyId: companies[1]?.id });
  expect((await owner(`GET /purchases/${id}`)).status).toBe(404);
});

test('a promotion below the new cost is named beside the price that the goods need', async () => {
  const call = await shop.signedIn();
  const sizes = [{ name: 'P' }, { name: 'M', priceCents: 90_00 }];
  // The promotion lies below the 50,00 that each piece costs in the purchase, while the regular
  // prices of 70,00 and 90,00 lie above it.
  const prices = { priceCents: 70_00, promoPriceCents: 45_00 };
  const skirt = { name: 'Saia', ...prices, variants: sizes };
  const { body: product } = await call<Product>('POST /products', skirt);
  const items = product.variants.map(({ id }) => ({ ...line(product, 5, 50_00), variantId: id }));
  const { id } = await buy(call, { items });
  const { body } = await call<PricePreview>(`GET /purchases/${id}/price-preview`);
  // Size M has a price of its own, so it isn't sold at the promotion price.
  expect(body.rows).toMatchObject([
    { suggestedPriceCents: 83_90, suggestionMessage: 'A promoção está abaixo do custo.' },
    { suggestedPriceCents: 83_90, suggestionMessage: null },
  ]);
});

test('a cart filled before two variants got new prices is told which product changed', async () => {
  const call = await shop.signedIn();
  const { body: product } = await call<Product>('POST /products', {
    name: 'Saia',
    priceCents: 5000,
    options: [{ name: 'Tamanho', values: ['P', 'M'] }],
    variants: ['P', 'M'].map((size) => ({
      name: size,
      options: { Tamanho: size },
      priceCents: 5000,
    })),
  });
  const [small, medium] = product.variants;
  // The purchase has no lines: `apply-prices` takes the products and prices from the request.
  const { id } = await buy(call, {});
  const items = [small, medium].map((variant) => ({
    productId: product.id,
    variantId: variant?.id,
    priceCents: 6000,
  }));
  expect((await call(`POST /purchases/${id}/apply-prices`, { items })).body).toEqual({
    updated: 2,
  });

  // The sale still counts on 50,00 for size P, which now costs 60,00, so it is refused. The
  // message names the product, not the size.
  const cart = [{ productId: product.id, variantId: small?.id, quantity: 1 }];
  const { body } = await call('POST /orders', sale(product, 5000, { items: cart }));
  expect(body.error.message).toContain('O preço de “Saia” mudou.');
});

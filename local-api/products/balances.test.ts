import type { Order, PagedList, Product, Purchase, StockMovement } from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { Chance } from '../demo/chance.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { wrongBalances } from '../testing/wrongBalances.ts';
import { products } from './products.ts';

const shop = testShop();
afterEach(() => expect(wrongBalances(shop.api.db)).toEqual([]));

const sizes = (...values: string[]) => ({
  options: [{ name: 'Tamanho', values }],
  variants: values.map((value) => ({ name: value, options: { Tamanho: value } })),
});

async function register(call: Device, product: object): Promise<Product> {
  const plain = { name: 'Boné', priceCents: 59_90, manageStock: true };
  return (await call<Product>('POST /products', { ...plain, ...product })).body;
}

const stockOf = ({ variants }: Product) => variants.map(({ name, stock }) => [name, stock]);

async function historyOf(call: Device, { id }: Product) {
  const { body } = await call<PagedList<StockMovement>>(`GET /products/${id}/stock-movements`);
  return body.items.map(({ type, variantName, quantity, balanceAfter }) => [
    type,
    variantName,
    quantity,
    balanceAfter,
  ]);
}

test('the pieces of a plain product become those of its first variant', async () => {
  const call = await shop.signedIn();
  const cap = await register(call, { initialStock: 12 });
  const { body } = await call<Product>(`PATCH /products/${cap.id}`, sizes('P', 'M'));
  expect(body.stock).toBe(12);
  expect(stockOf(body)).toEqual([
    ['P', 12],
    ['M', 0],
  ]);
  expect(await historyOf(call, cap)).toEqual([
    ['initial', 'P', 12, 12],
    ['adjustment', null, -12, 0],
    ['initial', null, 12, 12],
  ]);
});

test('a grid keeps the balances of its rows, and accounts for those left out', async () => {
  const call = await shop.signedIn();
  const { options, variants } = sizes('P', 'M');
  const stocked = variants.map((variant, index) => ({ ...variant, stock: 5 + index }));
  const cap = await register(call, { options, variants: stocked });
  const [p] = cap.variants;

  const g = { name: 'G', stock: 3 };
  // The stock that is sent for a saved variant is ignored: it is what the form showed, and pieces may have been sold
  // since.
  const change = { variants: [g, { id: p?.id, stock: 99 }] };
  const { body } = await call<Product>(`PATCH /products/${cap.id}`, change);
  expect(stockOf(body)).toEqual([
    ['G', 3],
    ['P', 5],
  ]);
  expect((await historyOf(call, cap)).slice(0, 2)).toEqual([
    ['initial', 'G', 3, 3],
    ['adjustment', 'M', -6, 0],
  ]);

  const again = await call<Product>(`PATCH /products/${cap.id}`, change);
  expect(again.body).toEqual(body);
});

test.each([
  { move: { type: 'entry', quantity: 2.5 }, balance: 12.5 },
  { move: { type: 'exit', quantity: 11 }, balance: -1 },
  { move: { type: 'loss', quantity: 0.1 }, balance: 9.9 },
  { move: { type: 'adjustment', quantity: 0 }, balance: 0 },
])('$move.type of $move.quantity leaves $balance', async ({ move, balance }) => {
  const call = await shop.signedIn();
  const cap = await register(call, { initialStock: 10 });
  const reason = 'Contagem de sábado';
  const address = `/products/${cap.id}/stock-movements`;
  expect((await call(`POST ${address}`, { ...move, reason })).body).toEqual({ balance });
  expect((await call<PagedList<StockMovement>>(`GET ${address}`)).body.items[0]).toMatchObject({
    type: move.type,
    balanceAfter: balance,
    reason,
    userName: 'Helena Prado',
  });
});

test('a movement says what it moves, and how much', async () => {
  const call = await shop.signedIn();
  const cap = await register(call, sizes('P', 'M'));
  const move = async (body: object) =>
    (await call(`POST /products/${cap.id}/stock-movements`, { type: 'entry', ...body })).body.error
      .details?.fields;
  expect(await move({ quantity: 1 })).toEqual({ variantId: 'Escolha a variação.' });
  expect(await move({ quantity: 0 })).toEqual({ quantity: 'Informe a quantidade.' });
  expect(await move({ quantity: 1, variantId: cap.id })).toEqual({
    variantId: 'Esta variação não existe mais.',
  });
});

test('the cost of an entry is averaged into that of the pieces in stock', async () => {
  const call = await shop.signedIn();
  const { options, variants } = sizes('P', 'M', 'G');
  const cap = await register(call, {
    costCents: 50_00,
    options,
    variants: variants.map((each) => ({
      ...each,
      stock: 1,
      costCents: each.name === 'G' ? 20_00 : null,
    })),
  });
  for (const variant of cap.variants.slice(1)) {
    const move = { type: 'entry', quantity: 3, unitCostCents: 60_00, variantId: variant.id };
    await call(`POST /products/${cap.id}/stock-movements`, move);
  }
  const { body } = await call<Product>(`GET /products/${cap.id}`);
  // P: 1 piece of R$ 50,00. M: 1 of R$ 50,00 and 3 of R$ 60,00. G: 1 of R$ 20,00 and 3 of R$ 60,00, so it costs the
  // same as P.
  expect(body.costCents).toBe(50_00);
  expect(body.variants.map(({ costCents }) => costCents)).toEqual([null, 57_50, null]);
});

test('whatever is done in whatever order, every piece is accounted for', async () => {
  const call = await shop.signedIn();
  const chance = new Chance();
  const { id } = await register(call, { initialStock: 7 });
  const letters = ['PP', 'P', 'M', 'G', 'GG'];

  for (let step = 0; step < 150; step++) {
    const { variants } = (await call<Product>(`GET /products/${id}`)).body;
    const quantity = chance.upTo(400) / 8;
    const kept = variants.filter(() => !chance.isOneIn(4)).map((saved) => ({ id: saved.id }));
    const added = letters
      .filter(() => chance.isOneIn(5))
      .map((name) => (chance.isOneIn(2) ? { name, stock: quantity } : { name }));
    const requests: [string, object?][] = [
      [`PATCH /products/${id}`, { variants: [...kept, ...added] }],
      [
        `POST /products/${id}/stock-movements`,
        {
          type: chance.any(['entry', 'exit', 'loss', 'adjustment']),
          quantity,
          variantId: chance.any(variants)?.id ?? null,
        },
      ],
      [`POST /products/${id}/duplicate`],
      [`DELETE /products/${id}`],
    ];
    const [address, body] = chance.any(requests) ?? ['GET /products'];
    for (let sent = 0; sent < chance.upTo(2); sent++) await call(address, body);
    await call(`POST /products/${id}/restore`);
  }
});

test('a request saves a product only a few times, however many of its sizes it names', async () => {
  const call = await shop.signedIn();
  const written = vi.spyOn(products, 'put');
  async function save<Answer>(endpoint: string, body: object): Promise<Answer> {
    written.mockClear();
    const answer = await call<Answer>(endpoint, body);
    expect(answer, endpoint).toMatchObject({ status: 200 });
    expect(written.mock.calls.length, endpoint).toBeLessThan(8);
    return answer.body;
  }
  const names = Array.from({ length: 40 }, (_, index) => `${index + 30}`);
  const stocked = names.map((name) => ({ name, stock: 9 }));
  const shoe = { name: 'Tênis', priceCents: 1_00, manageStock: true, variants: stocked };
  const { id: productId, variants } = await save<Product>('POST /products', shoe);
  const items = variants.map(({ id: variantId }) => ({ productId, variantId, quantity: 1 }));
  const sale = { items, payments: [{ method: 'pix', amountCents: 40_00 }] };

  const sold = await save<Order>('POST /orders', sale);
  const createdOfflineAt = new Date().toISOString();
  const counted = names.map((name) => ({ name, stock: 5 }));
  await save(`PATCH /products/${productId}`, { variants: counted });
  const late = { ...sale, clientRequestId: 'late-sale', createdOfflineAt };
  await save('POST /orders/sync', { orders: [late] });
  const returned = sold.items.map(({ id: orderItemId }) => ({ orderItemId, quantity: 1 }));
  await save(`POST /orders/${sold.id}/returns`, {
    items: returned,
    restock: false,
    refund: 'cash',
  });

  const bought = items.map((item) => ({ ...item, description: 'Tênis', unitCostCents: 50 }));
  const purchase = await save<Purchase>('POST /purchases', { items: bought });
  const received = purchase.items.map(({ id: itemId }) => ({ itemId, receivedQty: 1 }));
  await save(`POST /purchases/${purchase.id}/receive`, { items: received });
  const prices = items.map((item) => ({ ...item, priceCents: 2_00 }));
  await save(`POST /purchases/${purchase.id}/apply-prices`, { items: prices });

  const { body } = await call<Product>(`GET /products/${productId}`);
  // 5 counted, and 1 received. The late sale was already missing from the counted pieces.
  expect(body.variants.map(({ stock, priceCents }) => [stock, priceCents])).toEqual(
    names.map(() => [6, 2_00]),
  );
});

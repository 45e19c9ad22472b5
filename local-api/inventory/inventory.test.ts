import {
  type AuditEntry,
  type InventoryApplyResult,
  type InventoryCount,
  type InventoryCountDetail,
  type InventoryCountItem,
  type InventoryItemsResult,
  type InventoryScanResult,
  madeAgoHeader,
  type Order,
  type PagedList,
  type Product,
  type StockMovement,
} from '@torvi/contracts';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { Chance } from '../demo/chance.ts';
import { register, sale, stockOf, sync } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { wrongBalances } from '../testing/wrongBalances.ts';

const shop = testShop();
afterEach(() => expect(wrongBalances(shop.api.db)).toEqual([]));

const detail = async (call: Device, id: string, query = '') =>
  (await call<InventoryCountDetail>(`GET /inventory/${id}${query}`)).body;

/** Starts a count of these products and returns functions to count with. */
async function begin(call: Device, products: readonly Product[]) {
  const productIds = products.map(({ id }) => id);
  const sent = { name: 'Arara da frente', scope: 'products', productIds };
  const { id } = (await call<InventoryCount>('POST /inventory', sent)).body;
  const lines = (await detail(call, id)).items.items;
  return {
    id,
    lines,
    type: async (line: InventoryCountItem | undefined, countedQty: number | null, device = call) =>
      (
        await device<InventoryItemsResult>(`PATCH /inventory/${id}/items`, {
          items: [{ itemId: line?.id, countedQty }],
        })
      ).body,
    scan: (barcode: string, qty = 1) =>
      call<InventoryScanResult>(`POST /inventory/${id}/scan`, { barcode, qty }),
    add: (line: InventoryCountItem | undefined, qty: number) =>
      call(`POST /inventory/${id}/scan`, { itemId: line?.id, qty }),
    apply: () => call<InventoryApplyResult>(`POST /inventory/${id}/apply`),
  };
}

type Step =
  | ['type', number | null]
  | ['counted offline before' | 'scan' | 'add' | 'sell' | 'confirm' | 'sold offline before', number]
  | ['enter stock', number]
  | ['apply'];

/** Creates a confirmed order. Its pieces stay on the shelf until they are packed. */
async function confirmOrder(call: Device, product: Product, quantity = 1): Promise<string> {
  const items = [{ productId: product.id, quantity }];
  const { id } = (await call<Order>('POST /orders', { items, complete: false })).body;
  await call(`POST /orders/${id}/status`, { status: 'confirmed' });
  return id;
}

const enterStock = (call: Device, { id }: Product, quantity: number) =>
  call(`POST /products/${id}/stock-movements`, { type: 'adjustment', quantity });

async function returnOrder(call: Device, id: string) {
  const { items } = (await call<Order>(`GET /orders/${id}`)).body;
  const pieces = items.map((item) => ({ orderItemId: item.id, quantity: item.quantity }));
  await call(`POST /orders/${id}/returns`, { items: pieces, refund: 'cash' });
}

test('an order tells whether its pieces were counted after they had left the shelf', async () => {
  const call = await shop.signedIn();
  const product = await register(call);
  const isCounted = async (id: string) => (await call<Order>(`GET /orders/${id}`)).body.isCounted;
  const sell = async () => (await call<Order>('POST /orders', sale(product, 50_00))).body.id;
  const [sold, toPack] = [await sell(), await confirmOrder(call, product)];
  expect(await isCounted(sold)).toBeUndefined();
  const count = await begin(call, [product]);
  await count.type(count.lines[0], 9);
  expect([await isCounted(sold), await isCounted(toPack)]).toEqual([true, undefined]);

  const later = await sell();
  await count.apply();
  expect(await isCounted(later)).toBeUndefined();
  await enterStock(call, product, 8);
  expect(await isCounted(later)).toBe(true);
});

test.each<[what: string, steps: Step[], line: [number, number | null], stock: number]>([
  [
    'a sale after the count stays sold',
    [
      ['type', 9],
      ['sell', 2],
    ],
    [10, 9],
    7,
  ],
  [
    'a recount knows of the sales before it',
    [
      ['type', 10],
      ['sell', 3],
      ['type', 7],
    ],
    [7, 7],
    7,
  ],
  [
    'scans add up from the first one',
    [
      ['scan', 4],
      ['sell', 1],
      ['scan', 6],
    ],
    [10, 10],
    9,
  ],
  [
    'a scan taken back counts nothing',
    [
      ['scan', 1],
      ['scan', -1],
    ],
    [10, null],
    10,
  ],
  [
    'and the next one begins anew',
    [
      ['scan', 1],
      ['scan', -1],
      ['sell', 3],
      ['scan', 7],
    ],
    [7, 7],
    7,
  ],
  [
    'a piece found later comes to those counted before the sale',
    [
      ['type', 8],
      ['sell', 3],
      ['add', 1],
    ],
    [10, 9],
    6,
  ],
  ['none can be counted', [['type', 0]], [10, 0], 0],
  [
    'the only piece is taken off on screen: there are none',
    [
      ['type', 1],
      ['add', -1],
    ],
    [10, 0],
    0,
  ],
  [
    'a count can be given up',
    [
      ['type', 4],
      ['type', null],
    ],
    [10, null],
    10,
  ],
  [
    'what had left unbooked is not missing',
    [
      ['type', 7],
      ['sold offline before', 3],
    ],
    [7, 7],
    7,
  ],
  [
    'nor once the count is applied',
    [['type', 7], ['apply'], ['sold offline before', 3]],
    [7, 7],
    7,
  ],
  [
    'nor does it leave again once the stock was entered by hand',
    [
      ['enter stock', 7],
      ['sold offline before', 3],
    ],
    [10, null],
    7,
  ],
  [
    'and a count after that stays right',
    [['enter stock', 7], ['type', 7], ['apply'], ['sold offline before', 3]],
    [7, 7],
    7,
  ],
  [
    'as does one before that, which is applied later',
    [
      ['type', 7],
      ['enter stock', 7],
      ['sold offline before', 3],
    ],
    [7, 7],
    7,
  ],
  [
    'what was counted before a sale is no surplus after it',
    [
      ['sell', 2],
      ['counted offline before', 10],
    ],
    [10, 10],
    8,
  ],
  [
    'ordered pieces lie there until they are packed',
    [
      ['confirm', 4],
      ['type', 10],
    ],
    [10, 10],
    6,
  ],
])('%s', async (_what, steps, [systemQty, countedQty], stock) => {
  const call = await shop.signedIn();
  const product = await register(call, { code: `c${crypto.randomUUID()}` });
  const count = await begin(call, [product]);
  for (const [step, quantity = null] of steps) {
    if (step === 'apply') await count.apply();
    if (step === 'type') await count.type(count.lines[0], quantity);
    if (quantity === null) continue;
    const items = [{ productId: product.id, quantity }];
    if (step === 'add') await count.add(count.lines[0], quantity);
    else if (step === 'scan') await count.scan(product.code ?? '', quantity);
    else if (step === 'enter stock') await enterStock(call, product, quantity);
    else if (step === 'counted offline before') {
      const phone = await shop.signedIn(undefined, { [madeAgoHeader]: '60000' });
      await count.type(count.lines[0], quantity, phone);
    } else if (step === 'confirm') await confirmOrder(call, product, quantity);
    else if (step === 'sell')
      await call('POST /orders', sale(product, 50_00 * quantity, { items }));
    else if (step === 'sold offline before') {
      const createdOfflineAt = new Date(Date.now() - 60_000).toISOString();
      await sync(call, sale(product, 50_00 * quantity, { items, createdOfflineAt }));
    }
  }
  const difference = countedQty === null ? null : countedQty - systemQty;
  const [line] = (await detail(call, count.id)).items.items;
  expect(line).toMatchObject({ systemQty, countedQty, difference });
  const { currentStock = 0, orderedQty = 0 } = line ?? {};
  expect(currentStock - orderedQty).toBe(await stockOf(call, product));
  await count.apply();
  expect(await stockOf(call, product)).toBe(stock);
});

test('after any day of selling and counting, the stock is what lies on the shelf', async () => {
  // The time only passes between the steps, so that a phone can tell exactly how long ago it has counted.
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  const call = await shop.signedIn();
  const headers: Record<string, string> = {};
  const phone = await shop.signedIn(undefined, headers);
  const chance = new Chance();
  const goods = [];
  for (let index = 0; index < 4; index++) {
    goods.push({ product: await register(call), shelf: 10, toPack: [] as string[] });
  }

  for (let day = 0; day < 12; day++) {
    for (const each of goods) {
      await call(`POST /products/${each.product.id}/stock-movements`, {
        type: 'entry',
        quantity: 6,
      });
      // Up to 2 pieces disappear without a record.
      each.shelf += 6 - (chance.upTo(3) - 1);
    }
    const count = await begin(
      call,
      goods.map(({ product }) => product),
    );
    const waiting: object[] = [];
    const countedOffline: { line: InventoryCountItem | undefined; qty: number; at: number }[] = [];
    for (let step = 0; step < 30; step++) {
      vi.setSystemTime(Date.now() + 1_000);
      // Every product is counted once, then some are counted again.
      const index = step < goods.length ? step : chance.upTo(goods.length) - 1;
      const each = goods[index];
      if (!each) continue;
      if (step < goods.length || chance.isOneIn(3)) {
        const line = count.lines[index];
        if (chance.isOneIn(2)) await count.type(line, each.shelf);
        else countedOffline.push({ line, qty: each.shelf, at: Date.now() });
      } else if (chance.isOneIn(4)) {
        each.toPack.push(await confirmOrder(call, each.product));
      } else if (each.shelf > 0) {
        each.shelf -= 1;
        const orderId = chance.isOneIn(4) && each.toPack.pop();
        if (orderId) {
          await call(`POST /orders/${orderId}/status`, { status: 'shipped' });
          if (chance.isOneIn(2)) {
            await returnOrder(call, orderId);
            each.shelf += 1;
          }
          continue;
        }
        const sold = sale(each.product, 50_00);
        if (chance.isOneIn(2)) await call('POST /orders', sold);
        else waiting.push({ ...sold, createdOfflineAt: new Date().toISOString() });
      }
    }
    for (const { line, qty, at } of countedOffline) {
      headers[madeAgoHeader] = `${Date.now() - at}`;
      await count.type(line, qty, phone);
    }
    const isLate = chance.isOneIn(2);
    if (isLate) await count.apply();
    if (waiting.length > 0) await sync(call, ...waiting);
    if (!isLate) await count.apply();
    for (const { product, shelf, toPack } of goods) {
      expect(await stockOf(call, product)).toBe(shelf - toPack.length);
    }
  }
});

test('the sums tell what is missing and what is over, and lists find the lines', async () => {
  const call = await shop.signedIn();
  const cap = await register(call, { name: 'Boné azul', costCents: 20_00 });
  const scarf = await register(call, { name: 'Cachecol', costCents: 7_50 });
  const belt = await register(call, { name: 'Cinto' });
  const count = await begin(call, [cap, scarf, belt]);
  await count.type(count.lines[0], 7);
  const { summary, items } = await count.type(count.lines[1], 12);
  expect(items).toMatchObject([{ productName: 'Cachecol', differenceCostCents: 15_00 }]);
  expect(summary).toEqual({
    itemsTotal: 3,
    countedItems: 2,
    pendingItems: 1,
    itemsWithDifference: 2,
    netUnits: -1,
    netCostCents: -45_00,
    unitsMissing: 3,
    unitsSurplus: 2,
    costMissingCents: 60_00,
    costSurplusCents: 15_00,
  });
  await count.type(count.lines[1], 10);

  const found = async (query: string) =>
    (await detail(call, count.id, query)).items.items.map(({ productName }) => productName);
  expect(await found('?filter=pending')).toEqual(['Cinto']);
  expect(await found('?filter=counted')).toEqual(['Boné azul', 'Cachecol']);
  expect(await found('?filter=diff')).toEqual(['Boné azul']);
  expect(await found('?q=bone')).toEqual(['Boné azul']);
  expect(await found('?pageSize=2&page=2')).toEqual(['Cinto']);

  const seller = await shop.signedIn('vendas@loja.example');
  expect((await seller(`GET /inventory/${count.id}`)).status).toBe(403);
  const counter = await shop.signedInWith(['inventory.manage']);
  const seen = await detail(counter, count.id);
  expect(seen.items.items[0]).toMatchObject({ costCents: null, differenceCostCents: null });
  expect(seen.summary).toMatchObject({ unitsMissing: 3, netCostCents: 0, costMissingCents: 0 });
  await call('POST /auth/switch-company', { companyId: await otherStore(call) });
  expect((await call(`GET /inventory/${count.id}`)).status).toBe(404);
});

test('what is missing of a product that no count had before is told to be no loss', async () => {
  const call = await shop.signedIn();
  const sizes = ['P', 'GG'].map((name) => ({ name, options: { Tamanho: name }, stock: 4 }));
  const options = [{ name: 'Tamanho', values: ['P', 'GG'] }];
  const skirt = await register(call, { name: 'Saia', options, variants: sizes });
  const belt = await register(call, { name: 'Cinto' });
  const told = async (counted: Record<string, number>, end = 'cancel') => {
    const count = await begin(call, [skirt, belt]);
    for (const line of count.lines) {
      await count.type(line, counted[line.variantName ?? line.productName] ?? null);
    }
    const { missesFirstCounted } = await detail(call, count.id);
    await call(`POST /inventory/${count.id}/${end}`);
    return missesFirstCounted;
  };

  expect(await told({ P: 4, GG: 5 })).toBe(false);
  expect(await told({ P: 3 }, 'apply')).toBe(true);
  expect(await told({ P: 5, Cinto: 9 })).toBe(true);
  expect(await told({ P: 2, Cinto: 9 })).toBe(true);
  expect(await told({ GG: 3 })).toBe(false);
});

test('a quantity counted elsewhere is not overwritten, even if the product was renamed meanwhile', async () => {
  const call = await shop.signedIn();
  const products = [await register(call), await register(call)];
  const { id, lines, type } = await begin(call, products);
  const [line, other] = lines;
  await type(other, 10);
  await type(line, 7);
  await call(`PATCH /products/${products[0]?.id}`, { name: 'Blusa Anabela' });
  const path = `/inventory/${id}?itemId=${line?.id}`;
  const correct = (countedQty: number | null) =>
    call(`PATCH /inventory/${id}/items`, {
      items: [{ itemId: line?.id, countedQty: 3 }],
      seen: { [path]: { [`items.items.${line?.id}.countedQty`]: countedQty } },
    });
  expect([(await correct(null)).status, (await correct(7)).status]).toEqual([409, 200]);
});

async function otherStore(call: Device): Promise<string | undefined> {
  const { body } = await call<{ companies: { id: string; name: string }[] }>('GET /auth/me');
  return body.companies.find(({ name }) => name === 'Compasso Praia')?.id;
}

test('a code finds the one line whose goods carry it', async () => {
  const call = await shop.signedIn();
  const sizes = ['P', 'M'].map((name) => ({
    name,
    options: { Tamanho: name },
    sku: `SAIA-${name}`,
    stock: 4,
  }));
  const options = [{ name: 'Tamanho', values: ['P', 'M'] }];
  const skirt = await register(call, { name: 'Saia', code: 'SAIA', options, variants: sizes });
  const other = await register(call, { name: 'Outra', code: 'OUTRA' });
  const { scan } = await begin(call, [skirt]);

  expect((await scan('saia-m', 2)).body).toMatchObject({
    item: { variantName: 'M', countedQty: 2 },
    summary: { itemsTotal: 2, countedItems: 1 },
  });
  const ofBoth = await scan('SAIA');
  expect(ofBoth.status).toBe(409);
  expect(ofBoth.body.error.message).toContain('Saia P, Saia M');
  expect((await scan(other.code ?? '')).status).toBe(404);

  expect((await scan('7891000000017')).status).toBe(404);
  const variants = skirt.variants.map(({ id, name }) =>
    name === 'P' ? { id, barcode: '7891000000017' } : { id },
  );
  await call(`PATCH /products/${skirt.id}`, { variants });
  expect((await scan('7891000000017')).body.item).toMatchObject({ variantName: 'P' });
});

test('a count is applied once, and what is gone by then is named', async () => {
  const call = await shop.signedIn();
  const [cap, gone] = [await register(call), await register(call, { name: 'Fora de linha' })];
  const count = await begin(call, [cap, gone]);
  for (const line of count.lines) await count.type(line, 8);
  const overlapping = { name: 'Outra', scope: 'products', productIds: [cap.id] };
  expect((await call('POST /inventory', overlapping)).body.error).toMatchObject({
    code: 'CONFLICT',
    details: { reason: 'COUNT_OVERLAP', countId: count.id },
  });
  await call(`DELETE /products/${gone.id}`);

  expect((await count.apply()).body).toMatchObject({
    adjusted: [{ productName: 'Boné', stockBefore: 10, stockAfter: 8, quantity: -2 }],
    uncounted: [],
    skipped: [{ productName: 'Fora de linha', reason: 'O produto foi excluído.' }],
  });
  expect((await count.apply()).status).toBe(409);
  expect((await call(`POST /inventory/${count.id}/cancel`)).status).toBe(409);
  expect(await stockOf(call, cap)).toBe(8);
  const history = `GET /products/${cap.id}/stock-movements`;
  expect((await call<PagedList<StockMovement>>(history)).body.items[0]).toMatchObject({
    type: 'inventory',
    inventoryCountId: count.id,
    inventoryCountName: 'Arara da frente',
  });
  const log = (await call<PagedList<AuditEntry>>('GET /audit')).body.items;
  expect(log.map(({ action }) => action).slice(0, 4)).toEqual([
    'inventory.applied',
    'product.deleted',
    'inventory.counted',
    'inventory.created',
  ]);

  const next = (await call<InventoryCount>('POST /inventory', overlapping)).body;
  await call(`POST /inventory/${next.id}/cancel`);
  expect(await detail(call, next.id)).toMatchObject({ status: 'canceled' });
  expect((await call(`PATCH /inventory/${next.id}`, { name: 'Tarde' })).status).toBe(409);
});

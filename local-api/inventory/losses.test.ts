import type { DreReport, InventoryCountDetail, Product } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { sale, sync } from '../testing/counter.ts';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();
let owner: Promise<Device> | undefined;

/** A step and its quantity for each size, such as "sell 1 0". In counts, "-" stands for a size that isn't counted. */
type Step = `${'count' | 'sell' | 'offline' | 'entry' | 'loss' | 'adjustment'} ${string}`;

const plain = { priceCents: 1800_00, manageStock: true };
const goods = {
  /** Registered without stock, so the first count records it. */
  ring: { ...plain, name: 'Anel', costCents: 900_00 },
  blouse: {
    ...plain,
    name: 'Blusa',
    options: [{ name: 'Tamanho', values: ['P', 'GG'] }],
    variants: [
      { name: 'P', options: { Tamanho: 'P' }, costCents: 40_00, stock: 10 },
      { name: 'GG', options: { Tamanho: 'GG' }, costCents: 50_00, stock: 10 },
    ],
  },
};

async function count(call: Device, { id: productId }: Product, quantities: readonly number[]) {
  const scope = { name: 'Sábado', scope: 'products', productIds: [productId] };
  const { id } = (await call<InventoryCountDetail>('POST /inventory', scope)).body;
  const lines = (await call<InventoryCountDetail>(`GET /inventory/${id}`)).body.items.items;
  const items = lines.flatMap((line, index) =>
    Number.isNaN(quantities[index]) ? [] : [{ itemId: line.id, countedQty: quantities[index] }],
  );
  await call(`PATCH /inventory/${id}/items`, { items });
  await call(`POST /inventory/${id}/apply`);
}

async function play(call: Device, product: Product, steps: readonly Step[]) {
  const sizes = product.variants.length > 0 ? product.variants.map(({ id }) => id) : [null];
  const waiting: object[] = [];
  for (const step of steps) {
    const [type = '', ...typed] = step.split(' ');
    const quantities = typed.map(Number);
    if (type === 'count') await count(call, product, quantities);
    for (const [index, variantId] of type === 'count' ? [] : sizes.entries()) {
      const quantity = quantities[index] ?? 0;
      const items = [{ productId: product.id, variantId, quantity }];
      const sold = sale(product, quantity * product.priceCents, { items });
      if (quantity === 0) continue;
      if (type === 'sell') await call('POST /orders', sold);
      else if (type === 'offline')
        waiting.push({ ...sold, createdOfflineAt: new Date().toISOString() });
      else
        await call(`POST /products/${product.id}/stock-movements`, { type, quantity, variantId });
    }
  }
  // Offline sales arrive after all other steps.
  if (waiting.length > 0) await sync(call, ...waiting);
}

async function lostCents(call: Device): Promise<number> {
  const { lines } = (await call<DreReport>('GET /finance/dre')).body;
  const children = lines.flatMap((line) => line.children ?? []);
  const lost = children.find(({ label }) => label === 'Perdas e faltas de mercadoria');
  return -(lost?.amountCents ?? 0);
}

test.each<[string, keyof typeof goods, Step[], number]>([
  [
    'the only ring is stolen after the shop moved in with a count',
    'ring',
    ['count 1', 'count 0'],
    900_00,
  ],
  ['100 were typed for 10 in the first count', 'ring', ['count 100', 'count 10'], 0],
  ['in a later one, and one is stolen', 'ring', ['count 10', 'count 100', 'count 9'], 900_00],
  [
    'in one of two sizes, and who then paid for the other took this one',
    'blouse',
    ['count 40 100', 'sell 1 0', 'count 40 9'],
    10_00,
  ],
  [
    'a wrong count is put right by hand, and gives nothing back twice',
    'ring',
    ['count 10', 'count 6', 'adjustment 10', 'count 14'],
    0,
  ],
  [
    'an invoice is typed after one count',
    'ring',
    ['count 10', 'count 15', 'entry 5', 'count 15'],
    0,
  ],
  ['after two', 'ring', ['count 10', 'count 15', 'count 15', 'entry 5', 'count 15'], 0],
  [
    'after each of several',
    'ring',
    ['count 10', 'count 15', 'entry 5', 'count 15', 'count 20', 'entry 5', 'count 20'],
    0,
  ],
  ['what was found hides no theft', 'ring', ['count 10', 'count 20', 'count 12'], 8 * 900_00],
  [
    'nor does what was found long ago',
    'ring',
    ['count 10', 'count 12', 'count 12', 'count 12', 'count 10'],
    2 * 900_00,
  ],
  [
    'who pays for P and takes GG has what GG costs more',
    'blouse',
    ['count 10 10', 'sell 1 0', 'count 10 9'],
    10_00,
  ],
  [
    'two of GG are stolen beside it',
    'blouse',
    ['count 10 10', 'sell 1 0', 'count 10 7'],
    10_00 + 2 * 50_00,
  ],
  [
    'P was over for GG, and hides no theft of P later',
    'blouse',
    ['count 10 10', 'sell 1 0', 'count 10 9', 'count 9 9'],
    10_00 + 40_00,
  ],
  [
    // The second count finds 5 P and 3 GG too many. The late invoice adds 4 of each, so the third count misses 4 of
    // each.
    'sizes were swapped before a late invoice',
    'blouse',
    ['count 10 10', 'sell 1 0', 'count 14 13', 'entry 4 4', 'count 14 13'],
    0,
  ],
  [
    'cheese spoils in the evening, and new balances are typed in the morning',
    'ring',
    ['adjustment 20', 'loss 3', 'adjustment 25', 'loss 2', 'adjustment 27'],
    5 * 900_00,
  ],
  [
    'what spoilt is put right in two steps',
    'ring',
    ['adjustment 20', 'loss 3', 'adjustment 19', 'adjustment 20'],
    0,
  ],
  [
    'one breaks before a wrong count is put right',
    'ring',
    ['count 10', 'count 1', 'loss 1', 'adjustment 9'],
    900_00,
  ],
  [
    'what a count missed is found after goods came',
    'ring',
    ['count 10', 'count 6', 'entry 10', 'adjustment 20'],
    0,
  ],
  [
    'two sizes are mixed up in a count, and both are put right by hand',
    'blouse',
    ['count 12 8', 'count 12 8', 'count 8 12', 'adjustment 12 8'],
    0,
  ],
  [
    'two wrong counts are put right at once',
    'ring',
    ['count 10', 'count 6', 'count 7', 'adjustment 10'],
    0,
  ],
  [
    'who puts a count right mistypes herself',
    'ring',
    ['count 10', 'count 8', 'adjustment 1', 'adjustment 8'],
    2 * 900_00,
  ],
  [
    'after all, the pieces that a count missed are gone',
    'ring',
    ['count 10', 'count 6', 'adjustment 10', 'adjustment 6'],
    4 * 900_00,
  ],
  [
    'and one more that was counted twice',
    'ring',
    ['count 10', 'count 6', 'count 12', 'adjustment 5'],
    5 * 900_00,
  ],
  ['a wrong digit of the first count is no loss', 'blouse', ['count 10 10', 'adjustment 8 10'], 0],
  [
    'nor is one of an entry',
    'ring',
    ['count 10', 'count 6', 'count 10', 'entry 5', 'adjustment 13'],
    0,
  ],
  [
    'what a count found too much and somebody put right hides no theft',
    'ring',
    ['count 10', 'count 12', 'adjustment 10', 'count 8'],
    2 * 900_00,
  ],
  [
    'a size waits uncounted for its invoice',
    'blouse',
    ['count 10 10', 'count 15 10', 'count - 10', 'count - 10', 'entry 5 0', 'count 15 10'],
    0,
  ],
  [
    'two of three that a count missed had been sold by a device without a connection',
    'ring',
    ['count 10', 'offline 2', 'count 7'],
    900_00,
  ],
  [
    'or that somebody took off by hand',
    'ring',
    ['count 10', 'count 10', 'offline 2', 'adjustment 7'],
    900_00,
  ],
])('%s', async (_, name, steps, expected) => {
  owner ??= shop.newShop();
  const call = await owner;
  const before = await lostCents(call);
  const product = (await call<Product>('POST /products', goods[name])).body;
  await play(call, product, steps);
  expect((await lostCents(call)) - before).toBe(expected);
});

test('a size that the shop gives up takes no loss with it', async () => {
  const call = await shop.newShop();
  const product = (await call<Product>('POST /products', goods.blouse)).body;
  await play(call, product, ['loss 3 0', 'sell 9 0']);
  const [, large] = product.variants;
  await call(`PATCH /products/${product.id}`, {
    options: [{ name: 'Tamanho', values: ['GG'] }],
    variants: [{ id: large?.id, name: 'GG', options: { Tamanho: 'GG' }, costCents: 50_00 }],
  });
  expect(await lostCents(call)).toBe(3 * 40_00);
});

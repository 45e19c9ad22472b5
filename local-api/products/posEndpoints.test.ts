import type { CodeMatch, PosProduct, Product } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();
const listOf = async (call: Device) => (await call<PosProduct[]>('GET /products/pos')).body;
const find = async (call: Device, code: string) =>
  (await call<CodeMatch>(`GET /products/lookup?code=${encodeURIComponent(code)}`)).body;

test('the counter gets what is on sale, without costs', async () => {
  const owner = await shop.signedIn();
  const plain = { name: 'Boné', priceCents: 50_00, costCents: 20_00 };
  const variants = [
    { name: 'P', options: { Aba: 'P' } },
    { name: 'G', options: { Aba: 'G' }, costCents: 25_00 },
  ];
  const options = [{ name: 'Aba', values: ['P', 'G'] }];
  const dearer = { ...plain, promoPriceCents: 50_00, options, variants };
  const cap = (await owner<Product>('POST /products', dearer)).body;
  const hidden = (await owner<Product>('POST /products', { ...plain, isActive: false })).body;

  const list = await listOf(owner);
  expect(list.find(({ id }) => id === cap.id)).toMatchObject({
    promoPriceCents: null,
    optionNames: ['Aba'],
    variants: [
      { name: 'P', values: ['P'], isActive: true },
      { name: 'G', values: ['G'], isActive: true },
    ],
  });
  expect(list.some(({ id }) => id === hidden.id)).toBe(false);
  // Also true for the owner: the browser keeps this list after the owner has signed out.
  expect(JSON.stringify(list)).not.toMatch(/costCents/i);
});

test('a code stands for a product before a variant', async () => {
  const call = await shop.signedIn();
  const product = { priceCents: 10_00, variants: [{ name: 'Azul', sku: 'AB 1', barcode: '77' }] };
  const bag = (await call<Product>('POST /products', { ...product, name: 'Bolsa' })).body;
  const lace = { name: 'Zíper', priceCents: 1_00, barcode: 'ab 2' };
  const zip = (await call<Product>('POST /products', lace)).body;
  const variantId = bag.variants[0]?.id;
  expect(await find(call, ' ab 1 ')).toMatchObject({ product: { name: 'Bolsa' }, variantId });
  expect(await find(call, '77')).toMatchObject({ variantId });
  expect(await find(call, 'AB 2')).toMatchObject({ product: { id: zip.id }, variantId: null });
  expect((await call('GET /products/lookup?code=%20')).status).toBe(404);

  // A spreadsheet has removed the leading zeros, which scanners send.
  const cereal = { name: 'Cereal', priceCents: 9_00, barcode: '38000138416' };
  await call('POST /products', cereal);
  expect(await find(call, '0038000138416')).toMatchObject({ product: { name: 'Cereal' } });
});

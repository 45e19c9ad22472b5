import { type Order, type Product, type SizeGrid, splitByWeight } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { type Device, testShop } from '../testing/testShop.ts';

const shop = testShop();

const read = async (call: Device, query = '') =>
  (await call<SizeGrid>(`GET /intelligence/grid${query}`)).body;

/** Creates a product with sizes and colours. `stock` has the stock of each variant by name, such as "P Preto". */
async function garment(call: Device, name: string, stock: Record<string, number>, more = {}) {
  const variants = Object.entries(stock).map(([variant, pieces]) => {
    const [size = '', color = ''] = variant.split(' ');
    return { name: variant, options: { Tamanho: size, Cor: color }, stock: pieces };
  });
  const valuesOf = (option: 'Tamanho' | 'Cor') => [
    ...new Set(variants.map(({ options }) => options[option])),
  ];
  const options = [
    { name: 'Cor', values: valuesOf('Cor') },
    { name: 'Tamanho', values: valuesOf('Tamanho') },
  ];
  const sent = { name, priceCents: 50_00, manageStock: true, options, variants, ...more };
  return (await call<Product>('POST /products', sent)).body;
}

async function sell(call: Device, product: Product, sold: Record<string, number>) {
  const items = Object.entries(sold).map(([name, quantity]) => ({
    productId: product.id,
    variantId: product.variants.find((variant) => variant.name === name)?.id,
    quantity,
  }));
  const pieces = items.reduce((sum, { quantity }) => sum + quantity, 0);
  const payments = [{ method: 'pix', amountCents: pieces * product.priceCents }];
  return (await call<Order>('POST /orders', { items, payments })).body;
}

test.each([
  { total: 12, weights: [3, 5, 4], parts: [3, 5, 4] },
  { total: 100, weights: [1, 1, 1], parts: [34, 33, 33] },
  // The exact parts are 1.5 and 4.5. The one with the greater weight is rounded up.
  { total: 6, weights: [1, 3], parts: [1, 5] },
  { total: 6, weights: [1, 40], parts: [0, 6] },
  { total: 6, weights: [0, 0], parts: [0, 0] },
])('$total by $weights', ({ total, weights, parts }) => {
  expect(splitByWeight(total, weights)).toEqual(parts);
});

test('the grid of a small shop is the one worked out by hand', async () => {
  const call = await shop.newShop();
  const shirt = await garment(call, 'Camiseta', {
    'G Preta': 4,
    'M Preta': 6,
    'P Branca': 3,
    'GG Branca': 5,
  });
  const skirt = await garment(call, 'Saia', { 'M Preto': 1 });
  await sell(call, shirt, { 'G Preta': 2, 'M Preta': 5, 'P Branca': 1 });
  // Sells more than the one piece in stock.
  await sell(call, skirt, { 'M Preto': 4 });
  const order = await sell(call, shirt, { 'G Preta': 1, 'M Preta': 1 });
  await call(`POST /orders/${order.id}/cancel`);
  const card = { name: 'Cartão', priceCents: 5_00 };
  const plain = (await call<Product>('POST /products', card)).body;
  await sell(call, { ...plain, variants: [] }, { any: 3 });

  const grid = await read(call);
  expect(grid).toMatchObject({
    scope: { name: 'Loja inteira' },
    days: 90,
    totalSold: 12 + 3,
    lowData: false,
  });
  expect(grid.options).toEqual([
    {
      kind: 'size',
      name: 'Tamanho',
      values: [
        { value: 'P', sharePercent: 8, soldQty: 1, stock: 2, sellThroughPercent: 33 },
        { value: 'M', sharePercent: 75, soldQty: 9, stock: 1, sellThroughPercent: 90 },
        { value: 'G', sharePercent: 17, soldQty: 2, stock: 2, sellThroughPercent: 50 },
        { value: 'GG', sharePercent: 0, soldQty: 0, stock: 5, sellThroughPercent: 0 },
      ],
    },
    {
      kind: 'color',
      name: 'Cor',
      values: [
        { value: 'Preta', sharePercent: 92, soldQty: 11, stock: 3, sellThroughPercent: 79 },
        { value: 'Branca', sharePercent: 8, soldQty: 1, stock: 7, sellThroughPercent: 13 },
      ],
    },
  ]);
  expect(grid.suggestion).toEqual({
    packSize: 12,
    optionName: 'Tamanho',
    text: 'Num pacote de 12 peças, compre 1 P, 9 M e 2 G.',
    lines: [
      { value: 'P', qty: 1, percent: 8 },
      { value: 'M', qty: 9, percent: 75 },
      { value: 'G', qty: 2, percent: 17 },
      { value: 'GG', qty: 0, percent: 0 },
    ],
  });
  expect(grid.crossTable).toMatchObject({
    colors: ['Preta', 'Branca'],
    sizes: ['P', 'M', 'G', 'GG'],
    cells: [
      { color: 'Branca', size: 'P', soldQty: 1, stock: 2 },
      { color: 'Preta', size: 'M', soldQty: 9, stock: 1 },
      { color: 'Preta', size: 'G', soldQty: 2, stock: 2 },
      { color: 'Branca', size: 'GG', soldQty: 0, stock: 5 },
    ],
  });

  const ofSkirt = await read(call, `?productId=${skirt.id}&packSize=6`);
  expect(ofSkirt).toMatchObject({ scope: { name: 'Saia' }, totalSold: 4, lowData: true });
  expect(ofSkirt.suggestion).toBeNull();
});

test('sizes in letters and in numbers are proportions of their own, each under its name', async () => {
  const call = await shop.newShop();
  const shirt = await garment(call, 'Camisa', { 'P Azul': 3, 'M Azul': 3 });
  const shoe = await garment(call, 'Tênis', { '38 Azul': 2, '37 Azul': 2 });
  await sell(call, shoe, { '37 Azul': 1, '38 Azul': 1 });
  await sell(call, shirt, { 'P Azul': 1, 'M Azul': 2 });
  const options = async () =>
    (await read(call)).options.map(({ name, values }) => [name, values.map(({ value }) => value)]);

  expect(await options()).toEqual([
    ['Tamanho', ['P', 'M']],
    ['Numeração', ['37', '38']],
    ['Cor', ['Azul']],
  ]);
  expect((await read(call)).suggestion?.text).toBe('Num pacote de 12 peças, compre 4 P e 8 M.');

  const boot = await garment(
    call,
    'Bota',
    {},
    {
      options: [{ name: 'Numeração', values: ['40'] }],
      variants: [{ name: '40', options: { Numeração: '40' } }],
    },
  );
  await sell(call, boot, { '40': 1 });
  expect(await options()).toEqual([
    ['Tamanho', ['P', 'M']],
    ['Tamanho em números', ['37', '38']],
    ['Numeração', ['40']],
    ['Cor', ['Azul']],
  ]);
});

test('a category has its own grid, and without stock control only what sold counts', async () => {
  const call = await shop.newShop();
  const { id: categoryId } = (await call<{ id: string }>('POST /categories', { name: 'Praia' }))
    .body;
  const free = { manageStock: false };
  const bikini = await garment(
    call,
    'Biquíni',
    { 'P Azul': 0, 'M Azul': 0 },
    { ...free, categoryId },
  );
  const coat = await garment(call, 'Casaco', { 'G Azul': 0 }, free);
  await sell(call, bikini, { 'P Azul': 2 });
  await sell(call, coat, { 'G Azul': 7 });

  const grid = await read(call, `?categoryId=${categoryId}&days=30`);
  expect(grid).toMatchObject({ scope: { name: 'Praia' }, days: 30, totalSold: 2 });
  const uncounted = { stock: null, sellThroughPercent: null };
  expect(grid.options.map(({ values }) => values)).toEqual([
    [{ value: 'P', sharePercent: 100, soldQty: 2, ...uncounted }],
    [{ value: 'Azul', sharePercent: 100, soldQty: 2, ...uncounted }],
  ]);
  expect(grid.crossTable?.cells).toEqual([{ color: 'Azul', size: 'P', soldQty: 2, stock: null }]);

  const stranger = await shop.signedIn();
  for (const foreign of [`categoryId=${categoryId}`, `productId=${coat.id}`]) {
    expect(await stranger(`GET /intelligence/grid?${foreign}`)).toMatchObject({ status: 404 });
  }
});

test('of cloth each sale counts as a piece, and how much of it is left in metres', async () => {
  const call = await shop.newShop();
  const cloth = await garment(
    call,
    'Tricoline',
    { 'Liso Azul': 10, 'Liso Preto': 4 },
    { unit: 'm' },
  );
  for (const metres of [2.25, 1.5, 2.25]) await sell(call, cloth, { 'Liso Azul': metres });
  await sell(call, cloth, { 'Liso Preto': 0.5 });
  const shirt = await garment(call, 'Camiseta', { 'M Azul': 3 });
  await sell(call, shirt, { 'M Azul': 2 });

  expect((await read(call)).totalSold).toBe(6);
  const colors = async (query?: string) =>
    (await read(call, query)).options.find(({ kind }) => kind === 'color')?.values;
  expect(await colors()).toMatchObject([
    { value: 'Azul', soldQty: 5, sharePercent: 83 },
    { value: 'Preto', soldQty: 1, sharePercent: 17 },
  ]);
  expect(await colors(`?productId=${cloth.id}`)).toMatchObject([
    { value: 'Azul', soldQty: 3, stock: 4, sellThroughPercent: 60 },
    { value: 'Preto', soldQty: 1, stock: 3.5, sellThroughPercent: 13 },
  ]);
});

/*
 * Sends requests to a test shop and checks what saving, deleting, restoring and copying a product
 * do to its fields, costs, codes and options. The tests share one shop; each signs in for itself
 * and mostly works through endpoints, so the route, the permission checks and `saveProduct` are
 * exercised together. The database is written directly where a test needs a state to start from,
 * such as a member with few permissions or two products with one barcode. The last two tests run
 * through lists of requests that must be refused, with 404 for another store's records and 403 for
 * missing permissions.
 */
import type {
  CompanyOption,
  PagedList,
  Product,
  ProductCategory,
  ProductListItem,
  SessionRecord,
  VariationTemplate,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { members } from '../accounts/members.ts';
import { type Device, testShop } from '../testing/testShop.ts';
import { products } from './products.ts';

const shop = testShop();

/**
 * Searches by name, then loads the first hit by its id, because the list holds shorter records and
 * the tests need the whole product with its variants. The name must therefore be one that the
 * search puts first. Without a hit the second request asks for the id "undefined".
 */
async function productNamed(call: Device, name: string): Promise<Product> {
  const found = await call<PagedList<ProductListItem>>(
    `GET /products?q=${encodeURIComponent(name)}`,
  );
  return (await call<Product>(`GET /products/${found.body.items[0]?.id}`)).body;
}

/** Signs in as a user who may register products, but not see their costs. */
async function clerk(): Promise<Device> {
  // The session is opened before the role changes, so the returned device counts on new
  // permissions applying to a session that already exists.
  const call = await shop.signedIn('caio@loja.example');
  const { user } = (await call<SessionRecord>('GET /auth/me')).body;
  const [member] = members.find(shop.api.db, { userId: user.id });
  // Without `products.view_cost`, `saveProduct` strips the costs from whatever this user sends.
  // The fallback to an empty id satisfies the type checker, as the lookup by user id may yield no
  // member.
  members.change(shop.api.db, member?.id ?? '', {
    role: 'custom',
    permissions: ['products.manage'],
  });
  return call;
}

test('the form sends a product and reads the same one back', async () => {
  const call = await shop.signedIn();
  // These fields are used twice, as part of the request and as the expected answer, so each must
  // come back exactly as it was sent, including the nulls and the fraction in `lengthCm`.
  const fields = {
    name: 'Legging de teste',
    priceCents: 89_90,
    promoPriceCents: 79_90,
    costCents: 35_00,
    description: 'Macia',
    code: 'T-1',
    barcode: null,
    categoryId: null,
    supplierId: null,
    unit: 'un',
    isFeatured: true,
    showInCatalog: false,
    tags: ['treino'],
    weightGrams: 250,
    lengthCm: 30.5,
    widthCm: null,
    heightCm: null,
    manageStock: true,
    minStock: 2,
  };
  const option = { name: 'Tamanho', values: ['P', 'M'] };
  const variant = {
    name: 'P',
    options: { Tamanho: 'P' },
    sku: 'T-1-P',
    barcode: null,
    priceCents: 99_90,
    costCents: null,
    stock: 4,
    minStock: 1,
    isActive: true,
  };
  const sent = { ...fields, isActive: true, options: [option], variants: [variant] };
  const { body } = await call<Product>('POST /products', { ...sent, imageMediaIds: [] });
  // A partial match, because the answer adds ids and other fields. The product's own stock is 4
  // although none was sent for it: it is the stock of its single variant.
  expect(body).toMatchObject({ ...fields, options: [option], variants: [variant], stock: 4 });

  // All fields that aren't sent stay as they are.
  const flags = { isFeatured: false, showInCatalog: true };
  const changed = await call<Product>(`PATCH /products/${body.id}`, flags);
  // The whole product is compared, so the ids of the option and the variant must survive too.
  // `saveProduct` keeps the saved options when none are sent, and leaves the variants alone.
  expect(changed.body).toEqual({ ...body, ...flags });
});

test('who may not see costs neither reads nor erases them', async () => {
  const owner = await shop.signedIn();
  const { id, variants, costCents } = await productNamed(owner, 'Legging cintura alta preta');
  // Every variant gets a cost of its own, so that a lost one shows up in the final comparison
  // instead of passing as a variant that never had any.
  const withCost = variants.map((variant) => ({ id: variant.id, costCents: 55_00 }));
  await owner(`PATCH /products/${id}`, { variants: withCost });

  const call = await clerk();
  const seen = (await call<Product>(`GET /products/${id}`)).body;
  expect(seen.costCents).toBeNull();
  // The clerk sends the variants back in both forms a client may use: the first without the cost
  // field, the others with an explicit null. Neither may erase the saved 55_00.
  const [small, ...others] = seen.variants.map(({ costCents, ...variant }) => variant);
  const sent = [
    { ...small, isActive: false },
    ...others.map((each) => ({ ...each, costCents: null })),
  ];
  await call(`PATCH /products/${id}`, { costCents: null, variants: sent });

  const after = (await owner<Product>(`GET /products/${id}`)).body;
  expect(after.costCents).toBe(costCents);
  // The first variant is now inactive, which shows that the clerk's request was carried out and
  // that just its costs were ignored.
  expect(after.variants).toEqual(
    variants.map((variant, index) => ({ ...variant, costCents: 55_00, isActive: index > 0 })),
  );
});

test('a cost typed for one size holds, also where another size or the product costs the same', async () => {
  const call = await shop.signedIn();
  const values = ['P', 'M', 'G', 'GG'];
  // At first the product costs 20_00 and G alone has a cost of its own, 25_00. The other sizes are
  // sent with null and so fall back to the product's cost.
  const { body } = await call<Product>('POST /products', {
    name: 'Blusa',
    priceCents: 90_00,
    costCents: 20_00,
    manageStock: true,
    options: [{ name: 'Tamanho', values }],
    variants: values.map((name) => ({
      name,
      options: { Tamanho: name },
      costCents: name === 'G' ? 25_00 : null,
    })),
  });
  // The typed costs are chosen to coincide with others: M gets the 25_00 that G had until now,
  // while G and GG get the 20_00 of the product. A save that took an equal cost for an inherited
  // one would drop them.
  const typed = [undefined, 25_00, 20_00, 20_00];
  const variants = body.variants.map(({ id }, at) => ({ id, costCents: typed[at] }));
  await call(`PATCH /products/${body.id}`, { variants });

  // The user has entered a cost for every size except the first, so the new pieces change only the cost of the first
  // size.
  const dearer = { type: 'entry', quantity: 3, unitCostCents: 20_50, variantId: variants[0]?.id };
  await call(`POST /products/${body.id}/stock-movements`, dearer);
  const now = (await call<Product>(`GET /products/${body.id}`)).body;
  // A size without a cost of its own has the product's, so the comparison is between the costs
  // that apply, wherever they are stored.
  const costs = now.variants.map(({ costCents }) => costCents ?? now.costCents);
  expect(costs).toEqual([20_50, 25_00, 20_00, 20_00]);
});

test('a code belongs to one product, until that one is deleted', async () => {
  const call = await shop.signedIn();
  // The product found here must have a code and at least one variant with an SKU, since both are
  // reused below to provoke the clash.
  const taken = await productNamed(call, 'Vestido');
  const [variant] = taken.variants;
  const other = {
    name: 'Outro',
    priceCents: 10_00,
    code: taken.code?.toLowerCase(),
    variants: [
      { name: 'P', sku: 'LIVRE' },
      { name: 'M', sku: variant?.sku },
    ],
  };
  // The code is sent in lower case and still clashes, so case doesn't matter. Both clashes are
  // reported in one answer, each under the path of its field: `variants.1.sku` is the second
  // variant, counted from zero, while the first one's SKU is free.
  const refused = await call('POST /products', other);
  expect(refused.body.error.details?.fields).toEqual({
    code: `O código ${other.code} já é de “${taken.name}”`,
    'variants.1.sku': `O código ${variant?.sku} já é de “${taken.name}”`,
  });

  // Responses can get lost, so both requests may arrive twice.
  for (const _ of [1, 2]) expect((await call(`DELETE /products/${taken.id}`)).status).toBe(204);
  expect((await call(`GET /products/${taken.id}`)).status).toBe(404);
  for (const _ of [1, 2]) {
    expect((await call(`POST /products/${taken.id}/restore`)).status).toBe(204);
  }
  // Restoring brings back the same product, with its id, variants, stock and codes.
  expect((await call(`GET /products/${taken.id}`)).body).toEqual(taken);

  // Once the product is deleted again, the request refused above goes through. Its codes then
  // belong to the new product, so the old one can no longer be restored.
  await call(`DELETE /products/${taken.id}`);
  expect((await call('POST /products', other)).status).toBe(200);
  expect((await call(`POST /products/${taken.id}/restore`)).body.error.code).toBe('CONFLICT');
});

test('a barcode belongs to one product, but for those that shared it before', async () => {
  const call = await shop.signedIn();
  const create = (name: string, fields: object = {}) =>
    call<Product>('POST /products', { name, priceCents: 10_00, ...fields });
  const { body: cola } = await create('Cola', { barcode: '0038000138416', code: '7891000000001' });
  // P has Cola's barcode without its leading zeros, as spreadsheets save it. Guaraná's barcode is Cola's own code.
  const taken = [{ name: 'P', barcode: '38000138416' }, { name: 'M' }];
  // M has no barcode and causes no error. The clash of the product's barcode shows that barcodes
  // are compared with the codes of other products too, not just with their barcodes.
  const refused = await create('Guaraná', { barcode: '7891000000001', variants: taken });
  expect(refused.body).toMatchObject({
    error: {
      details: {
        fields: {
          barcode: 'O código 7891000000001 já é de “Cola”',
          'variants.0.barcode': 'O código 38000138416 já é de “Cola”',
        },
      },
    },
  });
  // Both products are accepted with the same text, so this entry doesn't count as a barcode that
  // is taken.
  for (const name of ['Pão', 'Bolo']) {
    expect((await create(name, { barcode: 'SEM GTIN' })).status).toBe(200);
  }

  const { body: twin } = await create('Cola em lata');
  // Written straight to the collection, because the endpoint would refuse a barcode that Cola
  // already has. This is how the test gets two products that share one from before.
  products.change(shop.api.db, twin.id, { barcode: cola.barcode });
  const { barcode } = cola;
  const rename = (fields: object) =>
    call(`PATCH /products/${twin.id}`, { name: 'Lata', ...fields });
  // Three saves in a row, whose order matters: the shared barcode may stay while it is unchanged,
  // it may be given up, but once given up it can't be taken again while Cola has it.
  expect((await rename({ barcode })).status).toBe(200);
  expect((await rename({ barcode: null })).status).toBe(200);
  expect((await rename({ barcode })).status).toBe(422);

  await call(`DELETE /products/${cola.id}`);
  // With Cola deleted the barcode is free and goes to the twin, which is called “Lata” since its
  // first renaming. That is the name the refused restoring of Cola must give.
  expect((await rename({ barcode })).status).toBe(200);
  const restored = await call(`POST /products/${cola.id}/restore`);
  expect(restored.body.error.message).toBe(`O código ${barcode} já é de “Lata”`);
});

test('two options of one product cannot share a name', async () => {
  const call = await shop.signedIn();
  // The names differ in case and in a leading space, and still count as the same. The error is
  // reported at the second option, index 1, and the first one stays without an error.
  const options = ['Cor', ' cor'].map((name) => ({ name, values: ['Azul'] }));
  const { body } = await call('POST /products', { name: 'Top', priceCents: 0, options });
  expect(body.error.details?.fields).toEqual({
    'options.1.name': 'Já existe uma variação com esse nome',
  });
});

test('a copy has everything but stock and codes', async () => {
  const call = await shop.signedIn();
  const original = await productNamed(call, 'Jaqueta corta-vento azul');
  const { body: copy } = await call<Product>(`POST /products/${original.id}/duplicate`);
  // Applies to the product and to each of its variants. The product's code and the variants' SKUs
  // are cleared separately below, as they are different fields.
  const own = { id: expect.any(String), stock: 0, barcode: null };
  // The comparison covers the whole record, so a field that is added to products must be copied as
  // well, or be listed here as an exception.
  expect(copy).toEqual({
    ...original,
    ...own,
    name: 'Jaqueta corta-vento azul (cópia)',
    code: null,
    options: original.options.map((option) => ({ ...option, id: expect.any(String) })),
    variants: original.variants.map((variant) => ({ ...variant, ...own, sku: null })),
  });
  // The pattern for ids would also accept the original's id, so this checks that the copied
  // variant really got a new one.
  expect(copy.variants[0]?.id).not.toBe(original.variants[0]?.id);
});

test('the records of another store do not exist', async () => {
  const call = await shop.signedIn();
  const other = await shop.signedIn();
  const { company, companies } = (await other<SessionRecord>('GET /auth/me')).body;
  const elsewhere = companies.find(({ id }: CompanyOption) => id !== company?.id);
  // Switches the store of this session, while `call` stays in the first one. The ids collected
  // next therefore exist, but in a store that `other` is no longer in.
  await other('POST /auth/switch-company', { companyId: elsewhere?.id });

  const { id } = await productNamed(call, 'Tênis leve preto');
  const [category] = (await call<ProductCategory[]>('GET /categories')).body;
  const [template] = (await call<VariationTemplate[]>('GET /variation-templates')).body;
  const { images } = await productNamed(call, 'Tênis leve preto');
  const entry = { type: 'entry', quantity: 1 };
  const product = { name: 'Boné', priceCents: 10_00 };
  // Covers addresses that name a foreign record as well as new products that refer to one in their
  // body, which `demandReferences` has to catch.
  for (const [address, body] of [
    [`GET /products/${id}`],
    [`PATCH /products/${id}`, {}],
    [`DELETE /products/${id}`],
    [`POST /products/${id}/restore`],
    [`POST /products/${id}/duplicate`],
    [`POST /products/${id}/favorite`],
    [`GET /products/${id}/stock-movements`],
    [`POST /products/${id}/stock-movements`, entry],
    [`PATCH /products/${id}/stock-settings`, { manageStock: false }],
    [`PATCH /categories/${category?.id}`, { showInCatalog: false }],
    [`DELETE /categories/${category?.id}`],
    [`PATCH /variation-templates/${template?.id}`, { name: 'Letras' }],
    [`DELETE /variation-templates/${template?.id}`],
    [`DELETE /uploads/${images[0]?.mediaId}`],
    ['POST /products', { ...product, categoryId: category?.id }],
    ['POST /products', { ...product, supplierId: id }],
    ['POST /products', { ...product, imageMediaIds: [images[0]?.mediaId] }],
    ['POST /ai/product-suggestion', { mediaId: images[0]?.mediaId }],
  ] as const) {
    // The answer is 404 and not 403, so it doesn't reveal that the record exists elsewhere. The
    // address is passed as the message, to tell which request of the list failed.
    expect((await other(address, body)).status, address).toBe(404);
  }
});

test('a seller reads, and changes nothing', async () => {
  const call = await shop.signedIn('vendas@loja.example');
  const { id } = await productNamed(call, 'Tênis leve preto');
  for (const [address, body] of [
    ['POST /products', { name: 'Boné', priceCents: 10_00 }],
    ['POST /products/import', { rows: [{ name: 'Boné', priceCents: 10_00 }] }],
    [`PATCH /products/${id}`, { name: 'Tênis' }],
    [`DELETE /products/${id}`],
    [`POST /products/${id}/restore`],
    [`POST /products/${id}/duplicate`],
    [`POST /products/${id}/favorite`],
    [`POST /products/${id}/stock-movements`, { type: 'entry', quantity: 1 }],
    [`PATCH /products/${id}/stock-settings`, { manageStock: false }],
    ['POST /categories', { name: 'Nova' }],
    ['PUT /categories/reorder', { ids: [id] }],
    ['POST /variation-templates', { name: 'Nova', values: ['P'] }],
    ['POST /suppliers', { name: 'Novo' }],
    ['POST /uploads/images', new FormData()],
    ['POST /ai/product-suggestion', { hint: 'boné' }],
  ] as const) {
    // Here the answer is 403, because the seller's own store has the product and the seller may
    // read it. What is missing is the permission to change something.
    expect((await call(address, body)).status, address).toBe(403);
  }
  // Registering products and managing their stock are separate permissions.
  const settings = `PATCH /products/${id}`;
  // The clerk may change products, yet `manageStock` is refused even when it comes through the
  // product's own address.
  expect((await (await clerk())(settings, { manageStock: false })).status).toBe(403);
});

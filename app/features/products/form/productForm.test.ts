/*
 * Tests the way of a product through the form: from the saved product to form values, through
 * validation and stock movements, and on to the request bodies for creating and updating. Small
 * builders supply a valid starting point, and each test changes only the fields it is about.
 * Bodies are compared field by field, and some are also checked against the schemas in the
 * contracts package.
 */
import { check, productChangeSchema, productCreateSchema } from '@torvi/contracts';
import { describe, expect, test } from 'vitest';
import { inSizes, savedProduct, savedVariant } from '../shared/testing.ts';
import { applyMovementToForm } from './applyMovementToForm.ts';
import { checkProductForm } from './checkProductForm.ts';
import {
  imagesFingerprint,
  productCreatePayload,
  productUpdatePayload,
  variantsFingerprint,
} from './payloads.ts';
import {
  emptyProductForm,
  newFormVariant,
  type ProductFormImage,
  type ProductFormValues,
  productToForm,
} from './productForm.ts';

const uuid = '0198c1f0-0000-4000-8000-000000000001';
/**
 * A null `mediaId` describes a photo whose upload is still running or has failed. Only photos that
 * are `ready` and have an id are sent.
 */
const photo = (mediaId: string | null, status: ProductFormImage['status'] = 'ready') => ({
  key: `key ${mediaId}`,
  mediaId,
  url: '',
  status,
});
/**
 * The padded option name and the blank SKU need cleaning before they are sent. The stock and the
 * cost are there for the tests on balances and on cost permissions.
 */
const withRow: Partial<ProductFormValues> = {
  options: [{ key: 'a', name: ' Tamanho ', values: ['P'] }],
  variants: [{ ...newFormVariant(['P']), sku: ' ', stock: 4, costCents: 10_00 }],
};
/**
 * Stock control is switched on in `saved`, because an update reads `manageStock` from there and
 * not from the edited values.
 */
const update = {
  canViewCost: true,
  saved: { ...emptyProductForm(), manageStock: true },
  variantsChanged: false,
  imagesChanged: false,
  usedAi: false,
};

test('variants without options make one option of their names, and that is no change', () => {
  const variants = ['P', 'M'].map((name) => savedVariant(name, { options: {} }));
  // Converts the same product twice. The fingerprint leaves out local keys, so both forms must
  // count as equal; otherwise an untouched grid would look changed.
  const [form, again] = [1, 2].map(() => productToForm(savedProduct({ variants })));
  expect(form?.options).toMatchObject([{ name: 'Variação', values: ['P', 'M'] }]);
  expect(form?.variants.map(({ values }) => values)).toEqual([['P'], ['M']]);
  expect(form && variantsFingerprint(form)).toBe(again && variantsFingerprint(again));
});

describe('a new product', () => {
  const created = (changes: Partial<ProductFormValues>, canViewCost = true) =>
    productCreatePayload(
      { ...emptyProductForm({ name: ' Top ', priceCents: 59_90 }), ...changes },
      { canViewCost },
    );

  test('is what the server accepts, with 0 and blanks as "none"', () => {
    const body = created({ ...withRow, promoPriceCents: 0, code: ' ', weightGrams: 0 });
    expect(body).toMatchObject({
      name: 'Top',
      promoPriceCents: null,
      code: null,
      weightGrams: null,
    });
    // The match above looks at four fields. The schema checks the whole body, including the
    // variant.
    expect(check(productCreateSchema, body).ok).toBe(true);
  });

  test.each([
    { what: 'counted', changes: { manageStock: true }, initialStock: 12, minStock: 2 },
    { what: 'not counted', changes: {}, minStock: null },
    {
      what: 'counted by variant',
      changes: { ...withRow, manageStock: true },
      minStock: 2,
      variantStock: 4,
    },
    { what: 'not counted, with variants', changes: withRow, minStock: null },
  ])(
    'brings its balances when stock is $what',
    ({ changes, initialStock, minStock, variantStock }) => {
      // All cases start with a balance of 12 and a minimum of 2. Where a case expects none, the
      // payload must have dropped them: with variants, the 12 gives way to the row's own 4.
      const body = created({ initialStock: 12, minStock: 2, ...changes });
      expect(body.initialStock).toBe(initialStock);
      expect(body.minStock).toBe(minStock);
      // Also undefined when stock is not counted, although the row holds 4.
      expect(body.variants?.[0]?.stock).toBe(variantStock);
    },
  );

  test('names no cost for whoever may not see costs', () => {
    // Makes sure that the word occurs when costs are allowed. Without this line, the next one
    // would still pass if the field got another name. Searching the whole text covers both the
    // product and its variants.
    expect(JSON.stringify(created(withRow))).toContain('costCents');
    expect(JSON.stringify(created(withRow, false))).not.toContain('costCents');
  });
});

describe('a saved product', () => {
  test('sends nothing but what was changed, and no saved balance', () => {
    const saved = productToForm(inSizes([savedVariant('P', { id: uuid, stock: 7 })]));
    const renamed = { ...saved, name: 'Top ', description: ' ' };
    // Values are compared after cleaning: "Top " is sent as "Top", and the blank description
    // becomes null, which equals the saved one and is left out.
    expect(productUpdatePayload(renamed, { ...update, saved })).toEqual({ name: 'Top' });

    const grown = { ...saved, variants: [...saved.variants, newFormVariant(['M'])] };
    // The saved row goes out with its id but without its 7 pieces, since its balance changes
    // through movements only. The new row has no id and does bring its stock.
    const body = productUpdatePayload(grown, { ...update, saved, variantsChanged: true });
    expect(body.variants?.map(({ id, stock }) => ({ id, stock }))).toEqual([
      { id: uuid, stock: undefined },
      { id: undefined, stock: 0 },
    ]);
    // The option still lists only P, because the test adds a row without touching the options, and
    // the payload doesn't derive option values from rows.
    expect(body.options).toEqual([{ name: 'Tamanho', values: ['P'] }]);
    expect(check(productChangeSchema, body).ok).toBe(true);
  });

  test('sends its photos in their order, without those that never arrived', () => {
    const images = [photo('b'), photo('a'), photo(null, 'error')];
    const body = productUpdatePayload(
      { ...emptyProductForm(), images },
      { ...update, imagesChanged: true },
    );
    expect(body.imageMediaIds).toEqual(['b', 'a']);
    // The order of photos counts as a change, so sorting them is enough to have them sent again.
    expect(imagesFingerprint(images)).not.toBe(imagesFingerprint([...images].reverse()));
  });
});

describe('the form can be saved', () => {
  // Starts from a form without faults, so a fault in the result comes from the changes of the
  // case.
  const faultsOf = (changes: Partial<ProductFormValues>) =>
    checkProductForm({ ...emptyProductForm({ name: 'Top', priceCents: 50_00 }), ...changes });
  // Gives each option one value, to keep the message about missing values out of the results.
  const named = (...names: string[]) => ({
    options: names.map((name) => ({ key: name, name, values: ['a'] })),
  });

  // Several cases sit on an edge: a promotion equal to the price, two blank names that are also
  // duplicates, and a failed photo next to one that is still uploading. The grid of 20 by 20 asks
  // for 400 combinations, above the limit of 300.
  test.each([
    { when: 'name and price are there', changes: {}, faults: {} },
    {
      when: 'they are not',
      changes: { name: ' ', priceCents: 0 },
      faults: { name: 'Informe o nome do produto', priceCents: 'Informe o preço de venda' },
    },
    {
      when: 'the promotion is no promotion',
      changes: { promoPriceCents: 50_00 },
      faults: { promoPriceCents: 'O preço promocional deve ser menor que o preço de venda' },
    },
    { when: 'the promotion is 0', changes: { promoPriceCents: 0 }, faults: {} },
    {
      when: 'two options share a name',
      changes: named('Cor', ' cor'),
      faults: { 'options.1.name': 'Já existe uma variação com esse nome' },
    },
    {
      when: 'two options have none',
      changes: named('', ''),
      faults: {
        'options.0.name': 'Dê um nome à variação (ex.: Tamanho)',
        'options.1.name': 'Dê um nome à variação (ex.: Tamanho)',
      },
    },
    {
      when: 'the options ask for too many combinations',
      changes: {
        options: ['Tamanho', 'Cor'].map((name) => ({
          key: name,
          name,
          values: Array.from({ length: 20 }, (_, at) => `${at}`),
        })),
      },
      faults: { variants: 'A grade pode ter no máximo 300 combinações' },
    },
    {
      when: 'a photo is on its way',
      changes: { images: [photo(null, 'error'), photo(null, 'uploading')] },
      faults: { images: 'Aguarde o envio das fotos terminar' },
    },
    {
      when: 'a photo failed',
      changes: { images: [photo('a'), photo(null, 'error')] },
      faults: { images: 'Envie de novo ou remova a foto que falhou' },
    },
    {
      when: 'an oversold variant is in the red',
      changes: { variants: [{ ...newFormVariant(['P']), stock: -2 }] },
      faults: {},
    },
  ])('or says why not, when $when', ({ changes, faults }) => {
    // Compares the complete result, so an additional fault fails the case as well.
    expect(faultsOf(changes)).toEqual(faults);
  });
});

test('movements of a new product are exact and end at 0', () => {
  const row = { ...newFormVariant(['P']), stock: 0.1 };
  const form = { ...emptyProductForm(), initialStock: 5, variants: [row] };
  const moved = applyMovementToForm(form, { variantKey: row.key, type: 'entry', quantity: 0.2 });
  // Plain floating-point addition of 0.1 and 0.2 gives 0.30000000000000004, so this fails if the
  // balance isn't rounded. The product's own 5 must not move when the movement names a variant.
  expect([moved.variants[0]?.stock, moved.initialStock]).toEqual([0.3, 5]);
  const sold = applyMovementToForm(form, { variantKey: null, type: 'exit', quantity: 9 });
  // Taking 9 from 5 would leave -4, which is raised to 0.
  expect(sold.initialStock).toBe(0);
});

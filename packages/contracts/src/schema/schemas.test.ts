/*
 * Feeds small inputs to the request schemas and settings readers and pins what comes out. `check`
 * answers with `ok` and either the cleaned `value` or `fields`, a map from dotted path to message;
 * `faultsIn` gives just that map. Most tests are tables of rows sharing one assertion. One test
 * instead walks the structure of the exported schemas, looking for lists without a limit. The
 * user-facing messages are compared word for word, so rewording one in a schema means changing it
 * here too.
 */
import * as v from 'valibot';
import { describe, expect, test } from 'vitest';
import { catalogPatchSchema } from '../catalog/settings.ts';
import { storeProfileChangeSchema, storeProfileSchema } from '../company/company.ts';
import { parsePricingSettings } from '../company/pricingSettings.ts';
import { readSettings, settingsChanges } from '../company/settings.ts';
import { couponChangeSchema, couponSchema } from '../coupons/coupon.ts';
import * as contracts from '../index.ts';
import { orderCreateSchema } from '../orders/requests.ts';
import { gatewayChangeSchema } from '../payments/requests.ts';
import {
  categoryChangeSchema,
  productChangeSchema,
  productCreateSchema,
  productImportSchema,
  productListQuerySchema,
  variationTemplateChangeSchema,
} from '../products/requests.ts';
import { feedbackSchema } from '../session/feedback.ts';
import { acceptInviteSchema, loginSchema, mfaSchema, signupSchema } from '../session/requests.ts';
import { check, faultsIn } from './check.ts';
import { pageQuerySchema } from './lists.ts';
import {
  dateOrDateTimeField,
  dayKeyField,
  monthKeyField,
  ownPhoneField,
  phoneField,
  queryBoolean,
  taxIdField,
} from './pieces.ts';

/**
 * A well-formed id, so that rows with a saved variant are judged by their other fields.
 */
const id = '0198c0de-0000-4000-8000-000000000001';
/**
 * The least a new product needs. Rows spread it and add the one thing under test. The price is
 * 8990 cents; the separator just sets the cents apart.
 */
const product = { name: 'Legging', priceCents: 89_90 };
/**
 * A sign-up that passes. The e-mail has outer spaces and capitals for the trimming test, the
 * password has exactly the 8 characters required, and `phone` and `segment` are left out so that
 * their fallbacks show.
 */
const account = {
  name: 'Ana',
  email: ' Ana@Loja.example ',
  password: '12345678',
  storeName: 'Loja da Ana',
  acceptTerms: true,
};

// Each row holds a title, a schema, an input and the complete map of expected faults. Many inputs
// sit one step past a limit: 41 characters where 40 fit, or 1,000,000,001 cents against R$
// 10.000.000,00. The code ' 12345 ' has 7 characters but 5 once trimmed, so its refusal shows that
// trimming comes before the length check. Faults in a variant's options are reported at
// `variants.0.options`, without the option's name.
test.each<[string, v.GenericSchema, unknown, Record<string, string>]>([
  ['an empty sign-in', loginSchema, {}, { email: 'E-mail inválido', password: 'Informe a senha' }],
  [
    'an empty sign-up',
    signupSchema,
    {},
    {
      name: 'Informe seu nome',
      email: 'E-mail inválido',
      password: 'A senha precisa ter pelo menos 8 caracteres',
      storeName: 'Informe o nome da loja',
      acceptTerms: 'É preciso aceitar os termos de uso',
    },
  ],
  [
    'a password of 129 characters',
    signupSchema,
    { ...account, password: 'x'.repeat(129) },
    { password: 'Senha muito longa' },
  ],
  [
    'a five-digit code',
    mfaSchema,
    { challengeToken: 'x'.repeat(10), code: ' 12345 ' },
    { code: 'Use pelo menos 6 caracteres' },
  ],
  [
    'an invitation with a short password',
    acceptInviteSchema,
    { token: 'x'.repeat(10), password: '1234567' },
    { password: 'A senha precisa ter pelo menos 8 caracteres' },
  ],
  ['feedback of spaces', feedbackSchema, { message: '  ' }, { message: 'Escreva sua mensagem' }],
  [
    'a product without name and price',
    productCreateSchema,
    {},
    { name: 'Informe o nome do produto', priceCents: 'Campo obrigatório' },
  ],
  [
    'an option without values',
    productCreateSchema,
    { ...product, options: [{ name: 'Cor', values: [] }] },
    { 'options.0.values': 'Adicione pelo menos um valor' },
  ],
  [
    'a variant of more options than a product has',
    productCreateSchema,
    { ...product, variants: [{ name: 'P', options: { a: '1', b: 2, c: '3', d: 4 } }] },
    { 'variants.0.options': 'Valor inválido' },
  ],
  [
    'a variant whose value is too long',
    productCreateSchema,
    { ...product, variants: [{ name: 'P', options: { Cor: 'x'.repeat(41), Tamanho: 'P' } }] },
    { 'variants.0.options': 'Máximo de 40 caracteres em cada valor de uma variação' },
  ],
  [
    'a variant whose option has too long a name',
    productChangeSchema,
    { variants: [{ id, options: { ['x'.repeat(31)]: 'P' } }] },
    { 'variants.0.options': 'Máximo de 30 caracteres no nome de uma variação' },
  ],
  [
    'a language without end',
    settingsChanges.general,
    { locale: 'x'.repeat(1_000) },
    { locale: 'Use no máximo 40 caracteres' },
  ],
  [
    'more than a product can hold',
    productCreateSchema,
    { ...product, priceCents: 1_000_000_001, tags: Array(21).fill('x'), initialStock: -5 },
    {
      priceCents: 'O valor máximo é R$ 10.000.000,00',
      tags: 'Use no máximo 20 itens',
      initialStock: 'Use pelo menos 0',
    },
  ],
  ['an import without rows', productImportSchema, { rows: [] }, { rows: 'Use pelo menos 1 item' }],
  [
    'a page beyond the limits',
    pageQuerySchema,
    { page: '0', pageSize: '201' },
    { page: 'Use pelo menos 1', pageSize: 'Use no máximo 200' },
  ],
  [
    'a setting deep inside a section',
    settingsChanges.delivery,
    { localDelivery: { distance: { roadFactor: 2.5 } } },
    { 'localDelivery.distance.roadFactor': 'Use no máximo 2' },
  ],
])('%s is refused on its fields', (_, schema, input, fields) => {
  // Compares the whole answer, so an extra fault on another field fails the row just as a missing
  // one does.
  expect(check(schema, input)).toEqual({ ok: false, fields });
});

// The number is the longest list that each schema accepts.
test.each([
  ['rows', 2_000, productImportSchema],
  ['items', 500, orderCreateSchema],
  ['businessHours', 50, catalogPatchSchema],
  ['methods', 10, gatewayChangeSchema],
])('of %s without end, no more than %i and one are looked at', (list, most, schema) => {
  // Every zero is a wrong item. Without an early stop, a huge request would produce a million
  // faults and the work to collect them.
  const faults = faultsIn(schema, { [list]: Array(1_000_000).fill(0) });
  // Other required fields are missing too, so only paths under the list are counted. For
  // `methods`, with a limit of 10, that makes 11.
  expect(Object.keys(faults).filter((path) => path.startsWith(list))).toHaveLength(most + 1);
});

test('every list that can be sent has a limit', () => {
  // The few properties of a valibot schema that the walk reads. All are optional, because each
  // kind of schema has different ones.
  interface Parts {
    type?: string;
    pipe?: Parts[];
    wrapped?: Parts;
    entries?: Record<string, Parts>;
    item?: Parts;
  }
  // Returns the paths of lists without a maximum length. `isLimited` tells whether a pipe around
  // the current schema has already set one.
  const endless = (parts: Parts, path: string, isLimited = false): string[] => {
    const { pipe, wrapped, entries = {}, item } = parts;
    // The first entry of a pipe is the schema it starts from; the rest are its checks. Optional
    // schemas keep theirs in `wrapped`.
    const inner = pipe?.[0] ?? wrapped;
    // The length check belongs to the pipe and not to the list inside it, so it has to be noted
    // before descending.
    const hasLimit = isLimited || pipe?.some(({ type }) => type === 'max_length');
    // A pipe or wrapper adds no field of its own, so the path stays the same.
    if (inner) return endless(inner, path, hasLimit);
    // A limit covers its own list only. Items start again as unlimited, so a list inside a limited
    // list needs its own maximum.
    if (item) return [...(isLimited ? [] : [path]), ...endless(item, path)];
    return Object.entries(entries).flatMap(([name, field]) => endless(field, `${path}.${name}`));
  };
  // The index also exports constants and functions, which the filter drops. The settings schemas
  // are spread in because `settingsChanges` is a plain object holding them, not a schema itself.
  const schemas = Object.entries({ ...contracts, ...settingsChanges }).filter(
    ([, each]) => typeof each === 'object' && 'kind' in each && each.kind === 'schema',
  );
  // Guards against a filter that matches nothing, with which the next expectation would pass
  // without checking a schema.
  expect(schemas.length).toBeGreaterThan(50);
  // On failure, the output names the path of each list that lacks a limit.
  expect(schemas.flatMap(([name, schema]) => endless(schema as Parts, name))).toEqual([]);
});

test('accepted texts are trimmed, and e-mails lower-cased', () => {
  // The account has neither `segment` nor `phone`, so they come out as 'outro' and null.
  expect(check(signupSchema, account)).toMatchObject({
    ok: true,
    value: { email: 'ana@loja.example', segment: 'outro', phone: null },
  });
  // Optional texts made of spaces become null, not empty strings.
  expect(check(storeProfileSchema, { name: ' Loja ', email: '  ', city: ' ' })).toMatchObject({
    value: { name: 'Loja', email: null, city: null },
  });
});

// A default that is right when creating a record would overwrite stored data in a change. These
// rows would reveal one left in a change schema. A saved variant may also have negative stock,
// unlike `initialStock` in the table of refusals.
test.each([
  ['a product', productChangeSchema, { name: 'Top' }],
  ['a saved variant', productChangeSchema, { variants: [{ id, stock: -5 }] }],
  ['a category', categoryChangeSchema, { showInCatalog: false }],
  ['a template', variationTemplateChangeSchema, { name: 'Tamanho' }],
  ['the store', storeProfileChangeSchema, { phone: '11987654321' }],
  ['the payment settings', settingsChanges.payment, { pix: undefined }],
  ['the catalogue', catalogPatchSchema, { showPrices: false }],
  ['a coupon', couponChangeSchema, { isActive: false }],
  ['nothing', productChangeSchema, {}],
])('a change of %s fills in nothing that was not sent', (_, schema, input) => {
  // `toEqual` treats an undefined property like an absent one, so `pix: undefined` passes either
  // way, but a filled-in default would fail.
  expect(check(schema, input)).toEqual({ ok: true, value: input });
});

test('queries read numbers and flags from texts', () => {
  // '0' has to become false. Plain truthiness would make it true, since it is a non-empty string.
  expect(check(productListQuerySchema, { pageSize: '500', active: '0' })).toMatchObject({
    value: { page: 1, pageSize: 500, active: false, sort: 'name', stock: 'all' },
  });
  expect(check(productListQuerySchema, { pageSize: '501' }).ok).toBe(false);
  // An unknown word is refused instead of being read as true or false.
  expect(check(queryBoolean, 'yes').ok).toBe(false);
});

test('phones and documents are stored in one form', () => {
  const contact = v.object({ phone: phoneField, taxId: taxIdField });
  // Punctuation is dropped, and the phone gets the country code 55 in front: 11 digits become 13.
  expect(check(contact, { phone: '(11) 98765-4321', taxId: '529.982.247-25' })).toEqual({
    ok: true,
    value: { phone: '5511987654321', taxId: '52998224725' },
  });
  // An absent phone and a blank document both end up as null.
  expect(check(contact, { taxId: ' ' })).toEqual({ ok: true, value: { phone: null, taxId: null } });
  // The document differs from the accepted one in its last check digit only, 4 instead of 5.
  expect(faultsIn(contact, { phone: '123', taxId: '529.982.247-24' })).toEqual({
    phone: 'Telefone inválido. Use DDD e número.',
    taxId: 'CNPJ ou CPF inválido. Confira os números.',
  });
  // A foreign number and an unfinished document get messages of their own, so that users know what
  // to do.
  expect(faultsIn(contact, { phone: '+351 912 345 678', taxId: '12.ABC.345' })).toEqual({
    phone: 'Só telefones do Brasil. Anote este nas observações.',
    taxId: 'Complete o CNPJ ou o CPF',
  });
  // All 14 characters are there, so it isn't called incomplete. As it contains letters, the
  // message asks to check those too.
  expect(faultsIn(contact, { taxId: '12.ABC.345/01DE-36' })).toEqual({
    taxId: 'CNPJ ou CPF inválido. Confira letras e números.',
  });
});

// The area code is required, but 0800 numbers pass without one, and an empty text means that the
// shop gives no phone.
test.each([
  ['98765-4321', false],
  ['(11) 98765-4321', true],
  ['+55 11 3333-4444', true],
  ['0800 123 4567', true],
  ['', true],
])('the shop can have "%s" as its own phone: %s', (phone, isGood) => {
  expect(check(ownPhoneField, phone).ok).toBe(isGood);
});

test('a month is a real one', () => {
  // The last month exists in the calendar but is refused for its year.
  const months = ['2024-12', '2024-13', '2024-00', '9999-12'];
  expect(months.map((month) => check(monthKeyField, month).ok)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

// Each text is tried as a day and as a day or moment. A time makes it unfit as a day, while 31
// February is refused by both, with or without a time.
test.each([
  ['2026-12-22', true, true],
  ['2025-02-31', false, false],
  ['0026-12-22', false, false],
  ['9999-12-31', false, false],
  ['2026-12-22T10:00-03:00', false, true],
  ['2025-02-31T10:00Z', false, false],
  ['2026-12-22T25:00Z', false, false],
])('%s: a day %s, a day or a moment %s', (value, isDay, isMoment) => {
  expect(check(dayKeyField, value).ok).toBe(isDay);
  expect(check(dateOrDateTimeField, value).ok).toBe(isMoment);
});

describe('a stored settings section', () => {
  test('reads with its absent fields at their defaults, at every depth', () => {
    expect(parsePricingSettings({ taxPercent: 8 })).toMatchObject({
      taxPercent: 8,
      targetMarginPercent: 40,
      rounding: 'x90',
    });
    // Only the switches are stored. Their neighbours have to be filled in inside nested objects
    // too, such as `distance.maxKm` two levels down.
    const { delivery, payment } = readSettings({
      delivery: { localDelivery: { enabled: true } },
      payment: { pix: { enabled: true } },
    });
    expect(delivery.localDelivery).toMatchObject({ enabled: true, distance: { maxKm: 15 } });
    expect(payment.pix).toMatchObject({ enabled: true, keyType: 'random' });
    expect(payment.methods.map((method) => method.id)).toEqual([
      'cash',
      'pix',
      'debit',
      'credit',
      'fiado',
    ]);
  });

  test('a value that no longer fits costs only itself', () => {
    // Valid except for `feePercent`, which is too high and should fall back to 0 while
    // `maxInstallments` stays 3.
    const cash = {
      id: 'cash',
      type: 'cash',
      label: 'Dinheiro',
      feePercent: 250,
      maxInstallments: 3,
    };
    const { pricing, payment, receipt } = readSettings({
      pricing: { taxPercent: 8, targetMarginPercent: 95 },
      payment: {
        methods: [{ ...cash, type: 'shells' }, cash, { id: 'pix', label: 'Pix' }],
        pix: { enabled: true, keyType: 'pigeon', key: 'pix@loja.example' },
      },
    });
    expect(pricing).toMatchObject({ taxPercent: 8, targetMarginPercent: 40 });
    // A list entry with an unknown or missing `type` is dropped, while a bad fee inside a good
    // entry is just reset. `toMatchObject` also compares array lengths, so this proves that one
    // method is left and that the default methods aren't added back.
    expect(payment.methods).toMatchObject([{ id: 'cash', feePercent: 0, maxInstallments: 3 }]);
    expect(payment.pix).toMatchObject({
      enabled: true,
      keyType: 'random',
      key: 'pix@loja.example',
    });
    // The `receipt` section wasn't stored at all, and still reads with its defaults.
    expect(receipt.copies).toBe(1);
  });
});

test('the catalogue takes only what a shop window can show', () => {
  const faults = (input: object) => faultsIn(catalogPatchSchema, input);
  expect(
    check(catalogPatchSchema, { customDomain: ' WWW.Loja-Flor.example ', seoTitle: ' ' }),
  ).toEqual({ ok: true, value: { customDomain: 'www.loja-flor.example', seoTitle: null } });
  expect(check(catalogPatchSchema, { metaPixelId: '', gaMeasurementId: ' ' })).toEqual({
    ok: true,
    value: { metaPixelId: null, gaMeasurementId: null },
  });
  // In turn: a double hyphen, a leading hyphen, no dot, and a digit in the last part.
  for (const customDomain of ['loja--flor.example', '-loja.example', 'loja', 'loja.ex4mple']) {
    expect(faults({ customDomain })).toEqual({ customDomain: 'Domínio inválido' });
  }
  expect(faults({ primaryColor: '0A875D', metaPixelId: '1234', gaMeasurementId: 'G-123' })).toEqual(
    {
      primaryColor: 'Cor inválida',
      metaPixelId: 'ID do Pixel inválido',
      gaMeasurementId: 'ID do GA4 inválido (G-XXXX)',
    },
  );
  // Too short a slug gets the length message. A trailing hyphen gets the one about characters,
  // although a hyphen is allowed elsewhere.
  expect(faults({ slug: 'ab' })).toEqual({ slug: 'Mínimo de 3 caracteres' });
  expect(faults({ slug: 'flor-' })).toEqual({ slug: 'Use letras minúsculas, números e hífen' });
});

// A percentage that is missing gets the same message as one out of range. Free shipping needs no
// value.
test.each([
  [{ discountType: 'percent', discountValue: 101 }, 'Percentual entre 1 e 100'],
  [{ discountType: 'percent' }, 'Percentual entre 1 e 100'],
  [{ discountType: 'fixed' }, 'Informe o valor do desconto'],
  [{ discountType: 'free_shipping' }, undefined],
])('a discount of %o is told: %s', (discount, message) => {
  const faults = faultsIn(couponSchema, { code: ' volte10 ', ...discount });
  expect(faults['discountValue']).toBe(message);
  // Counts the faults of all fields, which also shows that the lower-case code with spaces around
  // it is accepted.
  expect(Object.keys(faults)).toHaveLength(message ? 1 : 0);
});

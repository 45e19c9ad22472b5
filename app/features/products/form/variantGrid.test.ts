/*
 * Checks that a change of the product's options keeps what was typed in the variants, and tests
 * the helpers for options, SKUs and template names. The grid tests build options and rows with the
 * short builders below and compare the results as text, where the id tells which old row was
 * reused. Longer edits are replayed step by step, each step starting from the variants that the
 * last one left.
 */
import { combinationsOf } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { generateSkus, skuPrefix } from './generateSkus.ts';
import { mergeOption } from './options.ts';
import { newFormVariant, type ProductFormOption, type ProductFormVariant } from './productForm.ts';
import {
  countCombinations,
  joinVariantValues,
  regenerateVariantGrid,
  variantsAfterChange,
  variantsLosingStock,
} from './variantGrid.ts';
import { variationNameFromTemplate } from './variationName.ts';

/**
 * The name serves as the key, too, so options of the same name count as the same option across the
 * steps of a test, even if their values differ.
 */
const option = (name: string, ...values: string[]): ProductFormOption => ({
  key: name,
  name,
  values,
});
const row = (id: string, ...values: string[]): ProductFormVariant => ({
  ...newFormVariant(values),
  id,
});
/**
 * Describes the rows for comparison: "P / Azul < a" is the variant with the id "a", which now has the values P and
 * Azul.
 */
const shown = (rows: readonly ProductFormVariant[]) =>
  rows.map(({ id, values }) => joinVariantValues(values) + (id ? ` < ${id}` : ''));

test('every choice is there once, the first list slowest', () => {
  expect(
    combinationsOf([
      ['P', 'M'],
      ['Azul', 'Preto'],
    ]).map(joinVariantValues),
  ).toEqual(['P / Azul', 'P / Preto', 'M / Azul', 'M / Preto']);
  // No lists at all give no combination, rather than one without values. This matches
  // countCombinations, which returns 0 in both cases.
  expect([combinationsOf([]), combinationsOf([['P'], []])]).toEqual([[], []]);
});

// Exact matches are taken first; other rows are carried over only if the number of values differs.
// When an option goes, P takes a, the first free row with P, M takes c, and b is dropped. In the
// last case b wins, because it overwrites a in the lookup by values.
test.each([
  {
    what: 'an option comes to it',
    rows: [row('a', 'P'), row('b', 'M')],
    options: [option('Tamanho', 'P', 'M'), option('Cor', 'Azul', 'Preto')],
    after: ['P / Azul < a', 'P / Preto', 'M / Azul < b', 'M / Preto'],
  },
  {
    what: 'an option goes',
    rows: [row('a', 'P', 'Azul'), row('b', 'P', 'Preto'), row('c', 'M', 'Azul')],
    options: [option('Tamanho', 'P', 'M')],
    after: ['P < a', 'M < c'],
  },
  {
    what: 'the values come in another order',
    rows: [row('a', 'P'), row('b', 'M')],
    options: [option('Size', 'M', 'G', 'P')],
    after: ['M < b', 'G', 'P < a'],
  },
  {
    what: 'two rows are the same combination',
    rows: [row('a', 'P'), row('b', 'P')],
    options: [option('Tamanho', 'P')],
    after: ['P < b'],
  },
])('a row keeps what it had when $what', ({ rows, options, after }) => {
  expect(shown(regenerateVariantGrid(options, rows))).toEqual(after);
});

/** Changes the options step by step, as the form does, and returns the resulting variants. */
function edited(
  start: { options: ProductFormOption[]; variants: ProductFormVariant[] },
  steps: ProductFormOption[][],
  ownStock = 0,
) {
  return steps.reduce<{ options: ProductFormOption[]; variants: readonly ProductFormVariant[] }>(
    (grid, options) => ({ options, variants: variantsAfterChange(grid, options, ownStock) }),
    start,
  ).variants;
}

const sizes = option('Tamanho', 'P', 'M');
const inSizes = { options: [sizes], variants: [row('a', 'P'), row('b', 'M')] };
const oneColor = {
  options: [sizes, option('Cor', 'Azl')],
  variants: [row('a', 'P', 'Azl'), row('b', 'M', 'Azl')],
};

// While "Cor" has no values, the count is 0 and no new grid is made. In the second case the rows
// are cut from P / Azl to P at that point. Otherwise P / Azul couldn't carry them over, as both
// would have two values. In the third case, row a is dropped only when "Cor" has a value again.
test.each([
  {
    what: 'a new option gets its first value',
    start: inSizes,
    steps: [
      [sizes, option('Cor')],
      [sizes, option('Cor', 'Azul')],
    ],
    after: ['P / Azul < a', 'M / Azul < b'],
  },
  {
    what: 'the only value of an option is written anew',
    start: oneColor,
    steps: [
      [sizes, option('Cor')],
      [sizes, option('Cor', 'Azul')],
    ],
    after: ['P / Azul < a', 'M / Azul < b'],
  },
  {
    what: 'another value goes while an option is empty',
    start: inSizes,
    steps: [
      [sizes, option('Cor')],
      [option('Tamanho', 'M'), option('Cor')],
      [option('Tamanho', 'M'), option('Cor', 'Azul')],
    ],
    after: ['M / Azul < b'],
  },
  {
    what: 'far too many values are pasted and taken back',
    start: inSizes,
    steps: [[sizes, option('Número', ...Array.from({ length: 151 }, (_, at) => `${at}`))], [sizes]],
    after: ['P < a', 'M < b'],
  },
])('nothing typed is lost when $what', ({ start, steps, after }) => {
  expect(shown(edited(start, steps))).toEqual(after);
});

test('the first combination takes over what the product had in stock', () => {
  // The first step yields no variants. The second creates P, which gets the 12 pieces because
  // there was no variant before it. The third keeps P as it is, and M starts with 0.
  const steps = [[option('Tamanho')], [option('Tamanho', 'P')], [sizes]];
  const rows = edited({ options: [], variants: [] }, steps, 12);
  expect(rows.map(({ stock }) => stock)).toEqual([12, 0]);
  // When the value of the first variant is removed, the next variant takes over its pieces.
  const others = variantsAfterChange({ options: [sizes], variants: rows }, [option('', 'M')], 12);
  expect(others.map(({ stock }) => stock)).toEqual([12]);
  // With an own stock of 0, the removed P counts as the variant that had taken it over. M still
  // keeps its 5, because only a first row with stock 0 is filled.
  const typed = [newFormVariant(['P']), { ...newFormVariant(['M']), stock: 5 }];
  const left = variantsAfterChange({ options: [sizes], variants: typed }, [option('', 'M')], 0);
  expect(left.map(({ stock }) => stock)).toEqual([5]);
});

test('only saved rows with pieces in stock are worth a question', () => {
  const before = [row('a', 'P'), row('b', 'M'), row('c', 'G'), newFormVariant(['GG'])];
  // The rows themselves all have stock 0, so the answer must come from this map: a has pieces and
  // goes, b has none, c stays, and GG has no id to look up.
  const stock = new Map([
    ['a', 3],
    ['b', 0],
    ['c', 2],
  ]);
  expect(shown(variantsLosingStock(before, [row('c', 'G')], stock))).toEqual(['P < a']);
});

test('a third option fits, a fourth does not, and a namesake takes the new values', () => {
  const two = [option('Cor', 'Azul'), option('Tamanho', 'P')];
  const three = mergeOption(two, 'Modelo') ?? [];
  expect(three).toHaveLength(3);
  expect(mergeOption(three, 'Sabor')).toBeNull();
  expect(mergeOption(three, ' cor', ['AZUL', 'Preto'])?.[0]?.values).toEqual(['Azul', 'Preto']);
  // "Preto" joins "Azul" in the existing option: 2 × 1 = 2. A separate third option would give 1 ×
  // 1 × 1 = 1.
  expect(countCombinations(mergeOption(two, 'cor', ['Preto']) ?? [])).toBe(2);
});

// In the last case, the 59 characters and the hyphen make 60, and nothing of the M is left in the
// SKU.
test.each([
  {
    name: 'Legging cintura alta preta',
    code: '',
    values: ['P', 'Azul Claro'],
    sku: 'LCAP-P-AZULCLARO',
  },
  { name: 'Top', code: ' top-1 ', values: ['M'], sku: 'TOP-1-M' },
  { name: ' ', code: '', values: ['P', 'Preto'], sku: 'PROD-P-PRETO' },
  { name: 'Top', code: 'x'.repeat(59), values: ['M'], sku: `${'X'.repeat(59)}-` },
])('"$name" of code "$code" gets the SKU $sku', async ({ name, code, values, sku }) => {
  const prefix = await skuPrefix({ name, code }, async () => false);
  const rows = [row('a', ...values), { ...row('b', 'G'), sku: ' ' }];
  expect(generateSkus(rows, prefix).map((each) => each.sku)).toEqual([sku, ' ']);
});

test('initials that other products have get a number, the code of a product none', async () => {
  const isTaken = async (start: string) => ['CB-', 'CB2-'].includes(start);
  expect(await skuPrefix({ name: 'Calça bege', code: '' }, isTaken)).toBe('CB3');
  expect(await skuPrefix({ name: 'Calça bege', code: 'cb' }, isTaken)).toBe('CB');
});

// The order of the endings matters: "Cores" must lose "es" before the general rule could turn it
// into "Core". "Gás" stays, since the general rule needs three characters before the s.
test.each([
  ['Tamanhos (PP a GG)', 'Tamanho'],
  ['Cores básicas', 'Cor'],
  ['Numeração (34 a 44)', 'Numeração'],
  ['calçados (33 a 40)', 'Calçado'],
  ['Voltagens', 'Voltagem'],
  ['Anéis', 'Anel'],
  ['Países', 'País'],
  ['Padrões', 'Padrão'],
  ['Gás', 'Gás'],
  ['(34 a 44)', '(34 a 44)'],
])('the template "%s" makes the option "%s"', (template, name) => {
  expect(variationNameFromTemplate(template)).toBe(name);
});

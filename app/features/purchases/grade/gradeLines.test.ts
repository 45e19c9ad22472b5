import { expect, test } from 'vitest';
import { sampleLine } from '../shared/testing.ts';
import { applyGradeResult, gradeInPurchase } from './gradeLines.ts';
import { sampleProduct } from './testing.ts';

const product = sampleProduct('Camisa', { Tamanho: ['P', 'M', 'G'] }, { code: 'C1', unit: 'par' });
const [small, medium, large] = product.variants.map((variant) => ({ ...variant, sku: null }));
const line = (key: string, variantId: string | null, changes = {}) =>
  sampleLine({ key, id: key, productId: product.id, variantId, ...changes });
const belt = sampleLine({ key: 'belt', id: 'belt', productId: 'Cinto' });

const small6 = line('p', 'P', {
  description: 'CAMISA P',
  supplierCode: '77',
  quantity: 6,
  unitCostCents: 3333,
  grossCents: 200_00,
  discountCents: 500,
  receivedQty: 2,
});

test('the grade begins with all lines of its product, also two of one variant', () => {
  const lines = [belt, small6, line('p2', 'P', { quantity: 1.5 }), line('none', null)];
  expect(gradeInPurchase(lines, product.id)).toEqual({
    initial: { P: 7.5, _: 1 },
    initialCosts: { P: 3333, _: 1000 },
  });
  expect(gradeInPurchase([belt], product.id)).toEqual({ initial: {}, initialCosts: {} });
});

test('the grade takes the place of its product, and what it leaves alone stays as it was', () => {
  if (!small || !medium || !large) throw new Error('A variant is missing');
  const lines = [belt, line('none', null), small6, line('m', 'M', { grossCents: 1000 }), belt];
  const changed = applyGradeResult(lines, {
    product,
    lines: [
      { variant: small, quantity: 6, unitCostCents: 3333 },
      { variant: medium, quantity: 2, unitCostCents: 3333 },
      { variant: large, quantity: 1, unitCostCents: 3333 },
    ],
  });
  expect(changed.map(({ id }) => id)).toEqual(['belt', 'p', 'm', undefined, 'belt']);
  expect(changed[1]).toMatchObject({
    key: 'p',
    description: 'CAMISA P',
    supplierCode: '77',
    unit: 'un',
    grossCents: 200_00,
    discountCents: 500,
    receivedQty: 2,
  });
  expect(changed[2]).toMatchObject({ quantity: 2, unitCostCents: 3333, grossCents: null });
  expect(changed[3]).toMatchObject({
    description: 'Camisa G',
    variantName: 'G',
    productCode: 'C1',
    unit: 'par',
    receivedQty: 0,
  });
});

test('a new product goes to the end, and an empty grade takes it out again', () => {
  const result = { product, lines: [{ variant: null, quantity: 1, unitCostCents: 100 }] };
  const added = applyGradeResult([belt], result);
  expect(added.map(({ productId }) => productId)).toEqual(['Cinto', product.id]);
  expect(applyGradeResult(added, { ...result, lines: [] })).toEqual([belt]);
});

/*
 * Checks how editing a product's size grid rewrites its purchase lines. Each test builds draft
 * lines with `line`, passes them through `grade` with the typed quantities by variant id, and
 * compares the result with exact lines, totals or short texts. Money is in cents, so `200_00` is
 * 200.00. The cases fix what must survive an edit: the invoice total, received pieces, the saved
 * ids, and the difference between paid and free pieces.
 */
import { purchaseLineTotalCents, roundHalfUp, sumOf } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { purchaseLineIssue } from '../shared/lineIssue.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';
import { sampleLine } from '../shared/testing.ts';
import { type GradeQuantities, linesOfGrade, quantitiesIn, replaceProduct } from './gradeLines.ts';
import { sampleProduct } from './testing.ts';

const product = sampleProduct('Camisa', { Tamanho: ['P', 'M', 'G'] }, { code: 'C1', unit: 'par' });
/**
 * Uses `key` as the id too, so an assertion can tell a saved line that was kept from a newly
 * created one.
 */
const line = (key: string, variantId: string | null, changes = {}) =>
  sampleLine({ key, id: key, productId: product.id, variantId, unit: 'par', ...changes });

/**
 * 6 × 3333 is 19998, not the gross 20000. Recalculating this line would therefore change its
 * amounts, which makes it a good probe for "unchanged variants keep their lines".
 */
const small6 = line('p', 'P', {
  description: 'CAMISA P',
  supplierCode: '77',
  quantity: 6,
  unitCostCents: 3333,
  grossCents: 200_00,
  discountCents: 500,
});

const grade = (lines: PurchaseDraftLine[], quantities: GradeQuantities, costCents?: number) =>
  linesOfGrade(lines, { product, variants: product.variants, quantities, costCents });

test('the grade changes what was typed in it, and drops what it has no place for', () => {
  const lines = [line('none', null), small6, line('m', 'M', { grossCents: 1000 })];
  const [small, medium, large, ...others] = grade(lines, { P: 6, M: 2, G: 1 });
  expect(small).toEqual(small6);
  expect(medium).toMatchObject({ id: 'm', quantity: 2, unitCostCents: 1000, grossCents: 2000 });
  // No line has variant G, so it gets a new one. Its cost of 1000 comes from the first paid line
  // in the product's unit, not from the 3333 of `small6`.
  expect(large).toMatchObject({
    description: 'Camisa G',
    variantName: 'G',
    productCode: 'C1',
    unit: 'par',
    unitCostCents: 1000,
  });
  expect(large?.id).toBeUndefined();
  expect(others).toEqual([]);
});

test.each([
  { unit: 'par', quantity: 20, measures: [{ quantity: 20, unit: 'par' }] },
  // Nobody has entered yet how many pieces a box contains.
  { unit: 'cx', quantity: 2, measures: [{ quantity: 2, unit: 'cx' }] },
])(
  '$quantity $unit for all sizes cost what the invoice says, however they are spread',
  ({ unit, quantity, measures }) => {
    // With 20 pairs, 109990 / 20 rounds to 5500, and 20 × 5500 would give 110000. The total has to
    // follow the gross amount instead: 109990 − 5500 = 104490.
    const whole = line('whole', null, {
      ...{ unit, quantity, measures, description: 'CAMISA SORTIDA', supplierCode: '77' },
      ...{
        unitCostCents: roundHalfUp(1099_90 / quantity),
        grossCents: 1099_90,
        discountCents: 55_00,
      },
    });
    const spread = grade([whole], { P: 7, M: 7, G: 6 });
    // P gives up one piece and M two, and G takes all three. They can move because the line has a
    // supplier code.
    const corrected = grade(spread, { P: 6, M: 5, G: 9 });
    for (const lines of [spread, corrected]) {
      expect(sumOf(lines, purchaseLineTotalCents)).toBe(1044_90);
      expect(lines.map(purchaseLineIssue)).toEqual([null, null, null]);
      expect(lines.filter(({ id }) => id === 'whole')).toHaveLength(1);
    }
    expect(corrected).toMatchObject(
      [6, 5, 9].map((typed, at) => ({
        ...{ quantity: typed, variantId: ['P', 'M', 'G'][at], unit: 'par' },
        ...{ description: 'CAMISA SORTIDA', supplierCode: '77' },
      })),
    );
  },
);

const paid = line('paid', 'P', { quantity: 12, unitCostCents: 45_00 });
const free = line('free', 'P', { quantity: 2, unitCostCents: 0 });

// With 9 typed and 8 received, 5 of the 14 pieces must go. The paid line can give only 12 − 8 = 4,
// so the free line gives the fifth and keeps 1. With 15 typed, the extra piece joins the first
// line at its cost.
test.each([
  { typed: 14, received: [0, 0], costCents: undefined, becomes: ['12 × 4500', '2 × 0'] },
  { typed: 15, received: [0, 0], costCents: undefined, becomes: ['13 × 4500', '2 × 0'] },
  { typed: 9, received: [8, 0], costCents: undefined, becomes: ['8 × 4500', '1 × 0'] },
  { typed: 2, received: [0, 0], costCents: undefined, becomes: ['2 × 0'] },
  { typed: 14, received: [0, 0], costCents: 40_00, becomes: ['12 × 4000', '2 × 4000'] },
])(
  '12 paid and 2 free pieces, of which $received have arrived, become $becomes with $typed in the grade',
  ({ typed, received: [ofPaid = 0, ofFree = 0], costCents, becomes }) => {
    const lines = [
      { ...paid, receivedQty: ofPaid },
      { ...free, receivedQty: ofFree },
    ];
    expect(quantitiesIn(lines)).toEqual({ P: 14 });
    const texts = grade(lines, { P: typed }, costCents).map(
      ({ quantity, unitCostCents }) => `${quantity} × ${unitCostCents}`,
    );
    expect(texts).toEqual(becomes);
  },
);

test('a new product goes to the end, and a known one stays where it is', () => {
  const belt = sampleLine({ key: 'belt', productId: 'Cinto' });
  expect(replaceProduct([belt], product.id, [paid])).toEqual([belt, paid]);
  // Both old lines of the product go, and the replacement takes the position of the first one,
  // before the belt.
  expect(replaceProduct([paid, belt, free], product.id, [small6])).toEqual([small6, belt]);
});

test('pieces typed for the boxes of one size cost what the boxes do', () => {
  const boxes = line('m', 'M', { unit: 'cx', quantity: 2, unitCostCents: 60_00 });
  // Typing 2 equals the quantity the line already has, so it isn't converted and stays in boxes.
  expect(grade([boxes], { M: 2 })).toEqual([boxes]);
  const [pieces] = grade([boxes], { M: 24 });
  expect(pieces).toMatchObject({ id: 'm', unit: 'par', quantity: 24, grossCents: 120_00 });
});

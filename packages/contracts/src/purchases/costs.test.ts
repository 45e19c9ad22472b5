/*
 * Checks the cost arithmetic of a purchase with tables of worked cases, all in whole cents. The
 * cases follow the money: the value of one line, the spreading of invoice costs over lines, the
 * invoice total, and the cost expected next time. Each case calls pure functions with literal
 * values, so the order of the tests doesn't matter.
 */
import { expect, test } from 'vitest';
import {
  allocateLandedCost,
  expectedCostCents,
  purchaseLineTotalCents,
  sumPurchaseTotals,
} from './costs.ts';

// The printed value may differ by half a cent per piece plus half a cent. For 3 × 3333 = 9999 that
// is 2 cents, so 10000 is kept, but 10003 is replaced by 9999.
test.each([
  ['the value on the invoice, within its rounding', [3, 3333, 0, 10_000], 10_000],
  ['quantity × cost, when the invoice says something else', [3, 3333, 0, 10_003], 9_999],
  ['half a kilo, half a cent off', [0.5, 1999, 0, 1000], 1000],
  ['no value on the invoice', [0.35, 1290, 0, null], 452],
  ['a gift', [2, 0, 0, 0], 0],
  ['a discount larger than the line', [1, 500, 800, null], 0],
] as const)('a line costs %s', (_, [quantity, unitCostCents, discountCents, grossCents], total) => {
  const line = { quantity, unitCostCents, discountCents, grossCents };
  expect(purchaseLineTotalCents(line)).toBe(total);
});

// Shares are rounded one by one, and the first line with the largest weight takes the remainder.
// For 100 over three equal lines, each gets 33 and the first gets 1 more. Without any weights, all
// shares are 0 and the remainder is the whole amount.
test.each([
  {
    name: 'by value',
    lines: [
      [2, 1000],
      [3, 3000],
      [5, 0],
    ],
    costs: { freightCents: 500, discountCents: 100 },
    shares: [100, 300, 0],
    units: [550, 1100, 0],
  },
  {
    name: 'to the cent: the first of the largest lines takes what is left over',
    lines: [
      [1, 1000],
      [1, 1000],
      [1, 1000],
    ],
    costs: { freightCents: 100 },
    shares: [34, 33, 33],
    units: [1034, 1033, 1033],
  },
  {
    name: 'also when they make the goods cheaper',
    lines: [
      [1, 1000],
      [1, 1000],
      [1, 1000],
    ],
    costs: { discountCents: 100 },
    shares: [-34, -33, -33],
    units: [966, 967, 967],
  },
  {
    name: 'by pieces, when nothing has a value',
    lines: [
      [1, 0],
      [3, 0],
    ],
    costs: { freightCents: 400 },
    shares: [100, 300],
    units: [100, 100],
  },
  {
    name: 'to the first line, when there are no pieces either',
    lines: [
      [0, 0],
      [0, 0],
    ],
    costs: { otherCostsCents: 50 },
    shares: [50, 0],
    units: [0, 0],
  },
  { name: 'to nobody', lines: [], costs: { freightCents: 50 }, shares: [], units: [] },
])('costs of the whole invoice are spread $name', ({ lines, costs, shares, units }) => {
  // The second number is the total of the line, not its unit cost: [2, 1000] with a share of 100
  // gives 1100 / 2 = 550.
  const costed = lines.map(([quantity = 0, totalCents = 0]) => ({ quantity, totalCents }));
  const landed = allocateLandedCost(costed, costs);
  expect(landed.map(({ allocatedCents }) => allocatedCents)).toEqual(shares);
  expect(landed.map(({ landedUnitCostCents }) => landedUnitCostCents)).toEqual(units);
});

// Each amount is raised to at least 0, but their sum isn't: 1000 - 1500 stays -500.
test('a discount larger than the goods leaves a total below zero, for the screen to refuse', () => {
  const totals = sumPurchaseTotals([{ quantity: 1, totalCents: 1000 }], { discountCents: 1500 });
  expect(totals).toMatchObject({ itemsTotalCents: 1000, totalCents: -500 });
});

// A single variant with its own cost is enough to ignore the last cost for all variants. Those
// without their own cost then get the product's 1000, not 4000.
test.each([
  ['as the last time, whatever the size', { lastCostCents: 12_00 }, [null, null], [12_00, 12_00]],
  ['as on average, when never bought', { lastCostCents: null }, [null, null], [10_00, 10_00]],
  ['its own, whatever was bought last', { lastCostCents: 40_00 }, [null, 38_00], [10_00, 38_00]],
])('another piece costs %s', (_, { lastCostCents }, ownCosts, expected) => {
  const variants = ownCosts.map((costCents) => ({ costCents }));
  const product = { costCents: 10_00, lastCostCents, variants };
  expect(variants.map((variant) => expectedCostCents(product, variant))).toEqual(expected);
});

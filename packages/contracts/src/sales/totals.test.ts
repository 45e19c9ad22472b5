/*
 * Pins down how the price of one line is rounded, then how discounts, coupon, service charge and
 * delivery fee combine into the totals of a sale. Amounts are whole cents, written with an
 * underscore before the cents.
 */
import { expect, test } from 'vitest';
import { computeSaleTotals, lineTotalCents } from './totals.ts';

const line = (unitPriceCents: number, listPriceCents = unitPriceCents, quantity = 1) => ({
  quantity,
  listPriceCents,
  unitPriceCents,
});

// Rounding the quantity to thousandths first matters in the last case: 1.005 * 100 is slightly
// below 100.5 in floating point and would give 100, but 1005 * 100 / 1000 gives 101.
test.each([
  { what: '0,35 kg at R$ 12,90', quantity: 0.35, unit: 12_90, total: 4_52 },
  { what: 'a quantity beyond 3 decimals', quantity: 0.3333, unit: 10_00, total: 3_33 },
  { what: 'half a cent', quantity: 1.5, unit: 3_33, total: 5_00 },
  { what: '1,005 kg at R$ 1,00', quantity: 1.005, unit: 1_00, total: 1_01 },
])('$what', ({ quantity, unit, total }) => {
  expect(lineTotalCents(quantity, unit)).toBe(total);
});

// Each case sells goods for 100_00. In the first, 10% off leaves 90_00, which caps the coupon, so
// only the delivery fee remains.
test.each([
  {
    sale: 'a coupon never takes more than the sale discount left',
    input: {
      discount: { type: 'percent', value: 10 },
      couponDiscountCents: 95_00,
      deliveryFeeCents: 5_00,
      surchargePercent: 10,
    },
    totals: {
      discountCents: 10_00,
      couponDiscountCents: 90_00,
      surchargeCents: 0,
      totalCents: 5_00,
    },
  },
  {
    sale: 'the service charge is taken on discounted goods, not on their delivery',
    input: {
      discount: { type: 'fixed', value: 10_00 },
      deliveryFeeCents: 5_00,
      surchargePercent: 10,
    },
    totals: { surchargeCents: 9_00, totalCents: 104_00 },
  },
  {
    sale: 'a discount above the goods makes them free',
    input: { discount: { type: 'fixed', value: 120_00 } },
    totals: { discountCents: 100_00, totalCents: 0 },
  },
  {
    sale: 'a percentage above 100 counts as 100',
    input: { discount: { type: 'percent', value: 150 } },
    totals: { discountCents: 100_00 },
  },
  {
    sale: 'negative adjustments count as none',
    input: { couponDiscountCents: -1_00, deliveryFeeCents: -1_00 },
    totals: { couponDiscountCents: 0, deliveryFeeCents: 0, totalCents: 100_00 },
  },
] as const)('$sale', ({ input, totals }) => {
  expect(computeSaleTotals({ lines: [line(100_00)], ...input })).toMatchObject(totals);
});

// The difference is limited to zero for the whole sale, not per line: 105_00 minus 100_00 is 5_00,
// whereas limiting each line would give 15_00.
test('a price above the list price offsets the discounts of other lines', () => {
  const dearer = line(60_00, 50_00);
  const cheaper = line(40_00, 55_00);
  expect(computeSaleTotals({ lines: [dearer] }).itemsDiscountCents).toBe(0);
  expect(computeSaleTotals({ lines: [dearer, cheaper] }).itemsDiscountCents).toBe(5_00);
});

test('an empty sale costs its delivery', () => {
  expect(computeSaleTotals({ lines: [], deliveryFeeCents: 7_00 })).toMatchObject({
    subtotalCents: 0,
    totalCents: 7_00,
    itemsCount: 0,
  });
});

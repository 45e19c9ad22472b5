import { expect, test } from 'vitest';
import { formatQtyInput, formatStockQty, parseMeasured, parseQty } from './quantities.ts';

test.each([
  [' 1,5 ', 1.5],
  ['1,234', 1.234],
  ['0,0004', 0],
  ['1.25', 1.25],
  ['0.250', 0.25],
  ['1.250', 1250],
  ['1.234,5', 1234.5],
  ['1.23,5', null],
  ['dez', null],
  [' ', null],
])('"%s" reads as %s', (text, quantity) => {
  expect(parseQty(text)).toBe(quantity);
});

test.each([
  ['1.250', 'kg', 1.25],
  ['0.345', 'kg', 0.345],
  ['1,250', 'kg', 1.25],
  ['1.234,5', 'kg', 1234.5],
  ['1.250.000', 'kg', 1_250_000],
  ['1.250', 'g', 1250],
  ['1.250', 'm', 1250],
])('"%s" %s measure %s', (text, unit, quantity) => {
  expect(parseMeasured(text, unit)).toBe(quantity);
});

test('quantities are written with their unit, and in fields without', () => {
  expect([formatStockQty(1500), formatStockQty(1.5, 'kg')]).toEqual(['1.500 un', '1,5 kg']);
  expect([2.5, 1500, null].map(formatQtyInput)).toEqual(['2,5', '1500', '']);
});

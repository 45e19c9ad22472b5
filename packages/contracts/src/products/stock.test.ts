/*
 * Checks stock values: a negative quantity counts as 0, and 1.5 × 1001 = 1501.5 cents rounds up to
 * 1502.
 */
import { expect, test } from 'vitest';
import { computeStockValueCents } from './stock.ts';

test('pieces that are missing are worth nothing', () => {
  expect([-3, 0, 1.5].map((stock) => computeStockValueCents({ stock }, 10_01))).toEqual([
    0, 0, 15_02,
  ]);
});

/*
 * Checks which amount in cents is read from the text of a price cell, and which texts give null.
 */
import { expect, test } from 'vitest';
import { readSheetMoney } from './readSheetMoney.ts';

// A dot before three digits marks thousands, so "1.299" is 1299.00, but not after a leading 0, as
// in "0.500". A comma is decimal: "1,299" rounds to 1.30.
test.each([
  { cell: '89,90', cents: 89_90 },
  { cell: '89.9', cents: 89_90 },
  { cell: 'R$ 1.299,90', cents: 1_299_90 },
  { cell: 'R$ 1.299', cents: 1_299_00 },
  { cell: 'r$2.000.000', cents: 2_000_000_00 },
  { cell: 'R$ 0.500', cents: 50 },
  { cell: 'R$ 89.90', cents: 89_90 },
  { cell: '1.299', cents: 1_299_00 },
  { cell: '1,299', cents: 1_30 },
  { cell: '1 299,90', cents: 1_299_90 },
  { cell: '12,50 o metro', cents: 12_50 },
  { cell: '-5,00', cents: -5_00 },
  // None of these cells has a single clear amount.
  { cell: '3x 45,00', cents: null },
  { cell: '10,00 (2 un)', cents: null },
  { cell: '4.5E1', cents: null },
  { cell: '10 20', cents: null },
  { cell: 'sob consulta', cents: null },
  { cell: '', cents: null },
])('"$cell" is $cents cents', ({ cell, cents }) => {
  expect(readSheetMoney(cell)).toBe(cents);
});

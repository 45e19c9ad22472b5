/*
 * Checks the rules for reading a period from the URL, and for the sign and change of statement
 * lines, without rendering anything.
 */
import { expect, test } from 'vitest';
import { dreLineAmount, dreLineChange, dreLinePrefix } from './dreLines.ts';
import { drePeriodQuery, parseDrePeriod } from './drePeriod.ts';

// A valid range wins over a month. A reversed range falls back to the month, and a future or
// impossible month to the current one.
test.each([
  ['de=2025-03-01&ate=2025-03-15', 'de=2025-03-01&ate=2025-03-15'],
  ['de=2025-03-01&ate=2025-03-01&mes=2025-01', 'de=2025-03-01&ate=2025-03-01'],
  ['de=2025-03-15&ate=2025-03-01&mes=2025-01', 'mes=2025-01'],
  ['mes=2025-06', 'mes=2025-05'],
  ['mes=2025-13', 'mes=2025-05'],
  ['', 'mes=2025-05'],
])('in May, the address "%s" means "%s"', (address, expected) => {
  expect(drePeriodQuery(parseDrePeriod(new URLSearchParams(address), '2025-05'))).toBe(expected);
});

// Growing costs count as a positive change, a base of zero gives null, and a loss shrinking from
// -100 to -50 counts as a rise of 50.
test.each([
  ['negative', 120_000, -100_000, 20],
  ['positive', 120_000, 100_000, 20],
  ['positive', 0, 500, -100],
  ['positive', 500, 0, null],
  ['positive', 0, 0, null],
  ['either', -50, -100, 50],
  ['either', 500, null, null],
] as const)('a %s line of %d after %s changes by %s', (sign, amountCents, previous, change) => {
  const current = dreLineAmount({ sign, amountCents });
  expect(dreLineChange({ sign }, current, previous)).toBe(change);
});

// Subtotals and totals get "=" whatever their own sign is.
test('the sign in front of a line says what it does to the result', () => {
  expect(dreLinePrefix({ level: 'line', sign: 'negative' })).toBe('−');
  expect(dreLinePrefix({ level: 'line', sign: 'either' })).toBe('±');
  expect(dreLinePrefix({ level: 'total', sign: 'either' })).toBe('=');
});

import { expect, test } from 'vitest';
import { formatCompact, formatNumber, percentChange, percentText } from './counts.ts';
import { formatMoneyCompact } from './money.ts';
import { formatQuantity, quantityPrefix } from './quantities.ts';

test.each([
  { value: 2, decimals: 1, shown: '2' },
  { value: 12.35, decimals: 1, shown: '12,4' },
  { value: -12.35, decimals: 1, shown: '-12,4' },
  { value: -0.04, decimals: 1, shown: '0' },
  { value: 1234.5, decimals: 0, shown: '1.235' },
])('$value with at most $decimals decimals is $shown', ({ value, decimals, shown }) => {
  expect(formatNumber(value, decimals)).toBe(shown);
});

test('long figures take their short form from a thousand on', () => {
  expect([999, -950, 1000, 1_234_567].map(formatCompact)).toEqual([
    '999',
    '-950',
    '1 mil',
    '1,2 mi',
  ]);
  expect([99_900, 99_950, 100_000, 1_500_00, 123_456_789].map(formatMoneyCompact)).toEqual([
    'R$ 999',
    'R$ 1.000',
    'R$ 1 mil',
    'R$ 1,5 mil',
    'R$ 1,2 mi',
  ]);
});

test.each([
  { current: 50, previous: 40, change: 25 },
  { current: 50, previous: -40, change: 225 },
  { current: 0, previous: 0, change: 0 },
  { current: 5, previous: 0, change: null },
  { current: 5, previous: undefined, change: null },
])('from $previous to $current is a change of $change %', ({ current, previous, change }) => {
  expect(percentChange(current, previous)).toBe(change);
});

test('a percentage has one decimal by itself', () => {
  expect(percentText(12.34)).toBe('12,3%');
});

test('quantities are written with their unit, pairs also as more than one', () => {
  const units = ['un', 'par', 'kg', 'cx'];
  expect(units.map((unit) => formatQuantity(1, unit))).toEqual(['1', '1 par', '1 kg', '1 cx']);
  expect(units.map((unit) => quantityPrefix(9, unit))).toEqual(['9x', '9 pares', '9 kg', '9 cx']);
});

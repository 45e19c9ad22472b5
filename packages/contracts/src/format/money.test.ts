import { expect, test } from 'vitest';
import {
  digitsToCents,
  discountPercentOff,
  formatMoney,
  formatMoneyShort,
  parseMoneyCents,
  percentOf,
} from './money.ts';

test.each([
  { typed: '89,90', cents: 89_90 },
  { typed: 'R$ 1.234,56', cents: 1_234_56 },
  { typed: '1,234.56', cents: 1_234_56 },
  { typed: '12.5', cents: 12_50 },
  { typed: '1.234', cents: 1_23 },
  { typed: '1.234,5', cents: 1_234_50 },
  { typed: '1,005', cents: 1_01 },
  { typed: '-5', cents: -5_00 },
  { typed: '1.2.3', cents: null },
  { typed: 'grátis', cents: null },
  { typed: '', cents: null },
])('the typed amount "$typed" is $cents cents', ({ typed, cents }) => {
  expect(parseMoneyCents(typed)).toBe(cents);
});

test('amounts are shown in reais, with plain spaces', () => {
  expect([123456, -150, 0, null].map((cents) => formatMoney(cents))).toEqual([
    'R$ 1.234,56',
    '-R$ 1,50',
    'R$ 0,00',
    'R$ 0,00',
  ]);
  expect([5000, 4990].map(formatMoneyShort)).toEqual(['R$ 50', 'R$ 49,90']);
});

test('a money field reads digits like a cash register, at most 13 of them', () => {
  expect(digitsToCents('R$ 12,34')).toBe(12_34);
  expect(digitsToCents('12345678901234567890')).toBe(1234567890123);
  expect(digitsToCents('')).toBe(0);
});

test.each([
  { cents: 1005, percent: 10, share: 101 },
  { cents: -1005, percent: 10, share: -100 },
  { cents: 350, percent: 4.7, share: 16 },
  { cents: 50, percent: 1.15, share: 1 },
  { cents: 1_000_000_000, percent: 33.333333, share: 333_333_330 },
])('$percent% of $cents is $share: half a cent goes up', ({ cents, percent, share }) => {
  expect(percentOf(cents, percent)).toBe(share);
});

test('a discount mark needs a lower price', () => {
  expect(discountPercentOff(100_00, 79_90)).toBe(20);
  expect(discountPercentOff(100_00, 100_00)).toBe(0);
  expect(discountPercentOff(null, 79_90)).toBe(0);
});

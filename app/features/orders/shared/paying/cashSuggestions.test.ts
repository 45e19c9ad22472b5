import { expect, test } from 'vitest';
import { cashSuggestions } from './cashSuggestions.ts';

test.each([
  { amount: 1, offered: [10_00, 20_00, 50_00] },
  { amount: 37_50, offered: [40_00, 50_00, 100_00] },
  { amount: 40_00, offered: [50_00, 100_00, 200_00] },
  { amount: 100_00, offered: [200_00] },
  { amount: 123_45, offered: [130_00, 140_00, 150_00] },
  { amount: 200_00, offered: [] },
  { amount: 500_00, offered: [600_00] },
  { amount: 0, offered: [] },
])('for $amount cents', ({ amount, offered }) => {
  expect(cashSuggestions(amount)).toEqual(offered);
});

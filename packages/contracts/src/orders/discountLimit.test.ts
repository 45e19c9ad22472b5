/*
 * Checks the two halves of the discount rule: which limit a member has, and whether a discount in
 * cents exceeds it. Cents are written with a separator before the last two digits, so `39_99` is
 * R$ 39,99.
 */
import { expect, test } from 'vitest';
import { percentOf } from '../format/money.ts';
import { discountLimitPercent, isDiscountOverLimit } from './discountLimit.ts';

// In the first case, 800 * 100 = 80,000 is above 3999 * 20 = 79,980, so only the comparison with
// the rounded 800 cents allows it. With 801 cents, both comparisons fail the discount.
test.each([
  { what: '20% of R$ 39,99, rounded up', full: 39_99, off: 8_00, limit: 20, isOver: false },
  { what: 'a cent more', full: 39_99, off: 8_01, limit: 20, isOver: true },
  { what: 'R$ 79,99 for R$ 100,00', full: 100_00, off: 20_01, limit: 20, isOver: true },
  { what: 'no discount under a limit of 0', full: 50_00, off: 0, limit: 0, isOver: false },
  { what: 'a higher price', full: 50_00, off: -5_00, limit: 0, isOver: false },
  { what: 'anything off nothing', full: 0, off: 0, limit: 10, isOver: false },
])('$what', ({ full, off, limit, isOver }) => {
  expect(isDiscountOverLimit(full, off, limit)).toBe(isOver);
});

// Tries each price from 0 to 29,999 cents, because rounding differs from price to price.
// Collecting the refused prices makes a failure list them.
test('the allowed percentage itself is allowed, whatever the price', () => {
  const prices = Array.from({ length: 300_00 }, (_, cents) => cents);
  const refused = prices.filter((cents) =>
    [5, 10, 15, 20].some((limit) => isDiscountOverLimit(cents, percentOf(cents, limit), limit)),
  );
  expect(refused).toEqual([]);
});

// The lower of the member's own limit and the store's 20 applies, and null means no own limit. An
// owner's 5 is ignored.
test.each([
  { role: 'owner', own: 5, limit: 100 },
  { role: 'seller', own: null, limit: 20 },
  { role: 'seller', own: 10, limit: 10 },
  { role: 'manager', own: 50, limit: 20 },
] as const)('a $role with $own has a limit of $limit', ({ role, own, limit }) => {
  const store = { maxDiscountPercent: 20 };
  expect(discountLimitPercent({ role, maxDiscountPercent: own }, store)).toBe(limit);
});

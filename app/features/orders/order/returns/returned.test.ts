import { expect, test } from 'vitest';
import { anItem } from '../../shared/testing.ts';
import { swapDifferenceCents } from './returned.ts';

// The skirt was sold for R$ 100,00. Its present price is R$ 60,00.
test.each([
  { way: 'something dearer', taken: [{ priceCents: 300_00 }], difference: 200_00 },
  {
    way: 'two cheaper pieces',
    taken: [{ priceCents: 50_00 }, { priceCents: 30_00 }],
    difference: -20_00,
  },
  {
    way: 'something unregistered too',
    taken: [{ priceCents: 300_00 }, { priceCents: null }],
    difference: 0,
  },
  { way: 'another size', taken: [{ productId: 'skirt', priceCents: 60_00 }], difference: 0 },
  {
    way: 'a size with its own price',
    taken: [{ productId: 'skirt', priceCents: 80_00 }],
    difference: -20_00,
  },
  {
    way: 'two of another size',
    taken: [{ productId: 'skirt', priceCents: 60_00, quantity: 2 }],
    difference: 60_00,
  },
])('a skirt is swapped for $way', ({ taken, difference }) => {
  const sold = { id: 'saia', quantity: 1, unitPriceCents: 100_00, totalCents: 100_00 };
  const items = [anItem({ ...sold, productId: 'skirt', presentPriceCents: 60_00 })];
  const pieces = taken.map((piece) => ({ productId: 'other', quantity: 1, ...piece }));
  expect(swapDifferenceCents(items, { saia: 1 }, pieces)).toBe(difference);
});

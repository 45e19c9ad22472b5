import { expect, test } from 'vitest';
import { chargedPriceCents } from './price.ts';

test.each([
  { item: 'a product without promotion', promotion: null, charged: 50_00 },
  { item: 'a product on promotion', promotion: 40_00, charged: 40_00 },
  { item: 'a product with an empty promotion', promotion: 0, charged: 50_00 },
  { item: 'a product with a dearer promotion', promotion: 60_00, charged: 50_00 },
  { item: 'a variant without its own price', promotion: 40_00, own: null, charged: 40_00 },
  { item: 'a variant with its own price', promotion: 40_00, own: 45_00, charged: 45_00 },
  { item: 'a free variant', promotion: 40_00, own: 0, charged: 0 },
])('$item costs $charged', ({ promotion, own, charged }) => {
  const product = { priceCents: 50_00, promoPriceCents: promotion };
  const variant = own === undefined ? undefined : { priceCents: own };
  expect(chargedPriceCents(product, variant)).toBe(charged);
});

/*
 * Checks the short texts for package, profit and promotion as plain strings, without rendering.
 * The cases sit where the texts change: no, some or all measures, profit, zero or loss, and a
 * promotional price below or equal to the normal one.
 */
import { expect, test } from 'vitest';
import { emptyProductForm } from '../../form/productForm.ts';
import { packageSummary } from './packageSummary.ts';
import { grossProfit, promoHint } from './priceHints.ts';

const form = emptyProductForm();

test.each([
  { measures: {}, says: 'Para calcular o frete dos pedidos online' },
  { measures: { weightGrams: 300 }, says: '300 g' },
  { measures: { lengthCm: 30, widthCm: 20 }, says: 'Preenchido em parte' },
  {
    measures: { weightGrams: 300, lengthCm: 30, widthCm: 20.5, heightCm: 5 },
    says: '300 g · 30 × 20,5 × 5 cm',
  },
])('a package of $measures', ({ measures, says }) => {
  expect(packageSummary({ ...form, ...measures })).toBe(says);
});

// Amounts are in cents, so `40_00` is R$ 40,00. A promotion of R$ 50,00 with a cost of R$ 60,00
// loses R$ 10,00, which is -20% of the charged R$ 50,00, not -10% of the normal price.
test.each([
  { promoPriceCents: null, costCents: 40_00, says: 'R$ 60,00 por unidade (60%)', isLoss: false },
  { promoPriceCents: 50_00, costCents: 50_00, says: 'R$ 0,00 por unidade (0%)', isLoss: false },
  { promoPriceCents: 50_00, costCents: 60_00, says: '-R$ 10,00 por unidade (-20%)', isLoss: true },
  // This is no promotion, because the promotional price isn't lower than the normal price.
  { promoPriceCents: 100_00, costCents: 40_00, says: '(60%)', isLoss: false },
])('R$ 100,00, promotion $promoPriceCents, cost $costCents', ({ says, isLoss, ...prices }) => {
  const profit = grossProfit({ priceCents: 100_00, ...prices });
  // Money formatting can contain non-breaking spaces, which `\s` matches too. Without the
  // replacement, they would differ from the plain spaces typed in the cases.
  expect(profit?.text.replace(/\s/g, ' ')).toContain(says);
  expect(profit?.isLoss).toBe(isLoss);
});

test('a promotion says how much is off, if it is one', () => {
  const prices = { ...form, priceCents: 100_00 };
  expect(promoHint({ ...prices, promoPriceCents: 75_00 })).toMatch(/^25% OFF/);
  expect(promoHint({ ...prices, promoPriceCents: 100_00 })).toMatch(/^Opcional/);
});

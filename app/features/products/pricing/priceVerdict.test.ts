/*
 * Checks tone, title and text of priceVerdict with one table of prices. Each row states only what
 * differs from a product that costs R$ 50,00 and has no promotion, and may bring its own rules.
 * The expected amounts are written out, so a change in rounding or wording shows up here.
 */
import type { PricingSettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { priceVerdict } from './priceVerdict.ts';

/**
 * The charges add up to 15%. At R$ 111,90 that is R$ 16,79, which leaves 111,90 - 50,00 - 16,79 =
 * 45,11, or 40,3% of the price.
 */
const pricing: PricingSettings = {
  taxPercent: 10,
  cardFeePercent: 5,
  commissionPercent: 0,
  otherPercent: 0,
  targetMarginPercent: 40,
  marginMode: 'sale',
  rounding: 'x90',
};
/**
 * Without charges the margin depends on price and cost alone, so rows can sit right at the
 * tolerance: 39.96 + 0.05 reaches 40, 39.94 + 0.05 doesn't.
 */
const free = { ...pricing, taxPercent: 0, cardFeePercent: 0 };

test.each([
  {
    price: 'a price that reaches the target',
    prices: { priceCents: 111_90 },
    tone: 'success',
    title: 'Margem real de 40,3% no seu preço de R$ 111,90',
    text: 'Acima da meta. Para a meta bastaria R$ 111,90.',
  },
  {
    price: 'a price below it',
    prices: { priceCents: 99_90 },
    tone: 'warning',
    title: 'Margem real de 34,9% no seu preço de R$ 99,90',
    text: 'Abaixo da meta de 40%. Para chegar nela: R$ 111,90.',
  },
  {
    price: 'a promotion below the cost',
    prices: { priceCents: 111_90, promoPriceCents: 49_90 },
    tone: 'danger',
    title: 'Margem real de -15,2% na promoção de R$ 49,90',
    text: 'Você perde R$ 7,59 por peça depois do custo e dos encargos.',
  },
  {
    price: 'a promotion that is none',
    prices: { priceCents: 111_90, promoPriceCents: 0 },
    tone: 'success',
  },
  {
    price: 'a margin of 39.96%',
    prices: { costCents: 60_04, priceCents: 100_00 },
    rules: free,
    tone: 'success',
  },
  {
    price: 'a margin of 39.94%',
    prices: { costCents: 60_06, priceCents: 100_00 },
    rules: free,
    tone: 'warning',
  },
  {
    price: 'no profit where none is wanted',
    prices: { priceCents: 50_00 },
    rules: { ...free, targetMarginPercent: 0 },
    tone: 'success',
  },
  {
    price: 'a margin on the cost',
    prices: { priceCents: 99_90 },
    rules: { ...free, marginMode: 'cost' as const },
    tone: 'success',
    title: 'Margem real de 99,8% no seu preço de R$ 99,90',
  },
])('$price: $tone', ({ prices, rules = pricing, price: _, ...verdict }) => {
  // The row comes last, so its prices replace the defaults. The suggested price is a fixed R$
  // 111,90 and isn't calculated here. A title or text that a row leaves out isn't compared.
  const all = { costCents: 50_00, promoPriceCents: null, ...prices };
  expect(priceVerdict(all, 111_90, rules)).toMatchObject(verdict);
});

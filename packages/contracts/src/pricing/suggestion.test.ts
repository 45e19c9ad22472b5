import { expect, test } from 'vitest';
import { roundPrice } from './rounding.ts';
import {
  analyzePrice,
  type PricingRules,
  suggestPrice,
  totalChargesPercent,
} from './suggestion.ts';

const rules: PricingRules = {
  taxPercent: 6,
  cardFeePercent: 3,
  commissionPercent: 0,
  otherPercent: 1,
  targetMarginPercent: 40,
  marginMode: 'sale',
  rounding: 'x90',
};

test.each([
  { cents: 12_91, x90: 13_90, x99: 12_99, ten_cents: 13_00, whole: 13_00, whole_up: 13_00 },
  { cents: 12_90, x90: 12_90, x99: 12_99, ten_cents: 12_90, whole: 13_00, whole_up: 13_00 },
  { cents: 50, x90: 90, x99: 99, ten_cents: 50, whole: 1_00, whole_up: 1_00 },
  { cents: 1234.5, x90: 12_90, x99: 12_99, ten_cents: 12_40, whole: 12_00, whole_up: 13_00 },
  { cents: 10_00, x90: 10_90, x99: 10_99, ten_cents: 10_00, whole: 10_00, whole_up: 10_00 },
  { cents: -5, x90: 0, x99: 0, ten_cents: 0, whole: 0, whole_up: 0 },
])('$cents cents are brought to each ending', ({ cents, ...expected }) => {
  const modes = ['x90', 'x99', 'ten_cents', 'whole', 'whole_up'] as const;
  expect(Object.fromEntries(modes.map((mode) => [mode, roundPrice(cents, mode)]))).toEqual(
    expected,
  );
});

test('the wanted margin is a share of the price or a markup on the cost', () => {
  expect(suggestPrice(50_00, rules)).toMatchObject({
    rawPriceCents: 100_00,
    priceCents: 100_90,
    chargesCents: 10_09,
    profitCents: 40_81,
    markup: 2.02,
  });
  expect(suggestPrice(50_00, { ...rules, marginMode: 'cost' })).toMatchObject({
    rawPriceCents: 7777.7778,
    priceCents: 77_90,
    chargesCents: 7_79,
    profitCents: 20_11,
    markup: 1.56,
  });
});

test.each([
  { why: 'no cost', cost: 0, change: {}, reason: 'no_cost' },
  { why: '1% left', cost: 50_00, change: { targetMarginPercent: 89 }, reason: 'impossible_margin' },
  { why: '2% left', cost: 50_00, change: { targetMarginPercent: 88 }, reason: null },
  {
    why: 'charges of 99% on a markup',
    cost: 50_00,
    change: { marginMode: 'cost', taxPercent: 95, targetMarginPercent: 0 },
    reason: 'impossible_margin',
  },
] as const)('$why: the refusal is $reason', ({ cost, change, reason }) => {
  const suggestion = suggestPrice(cost, { ...rules, ...change });
  expect(suggestion.reason).toBe(reason);
  expect(suggestion.priceCents === null).toBe(reason !== null);
});

test('a price that would round down to nothing becomes one real', () => {
  const cheap = suggestPrice(25, {
    ...rules,
    taxPercent: 0,
    cardFeePercent: 0,
    otherPercent: 0,
    rounding: 'whole',
  });
  expect(cheap).toMatchObject({ priceCents: 1_00, profitCents: 75 });
});

test('a given price is broken down into charges, profit and margins', () => {
  expect(analyzePrice(100_90, 50_00, rules)).toMatchObject({
    chargesCents: 10_09,
    profitCents: 40_81,
    marginOnSalePercent: 40.45,
    marginOnCostPercent: 81.62,
  });
  expect(analyzePrice(0, 0, rules)).toMatchObject({
    marginOnSalePercent: null,
    marginOnCostPercent: null,
    markup: null,
  });
});

test('percentages add up exactly', () => {
  expect(totalChargesPercent({ ...rules, taxPercent: 6.5, cardFeePercent: 3.99 })).toBe(11.49);
});

/*
 * Checks how a price is divided into parts and when settings leave no room for the cost. Cases
 * list only what differs from the default settings, and the real `suggestPrice` is used, so the
 * page's own calculations are compared with the shared ones.
 */
import { type PricingSettings, parsePricingSettings, suggestPrice } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { pricingFeasibility } from './pricingFeasibility.ts';
import { splitPrice } from './splitPrice.ts';

/**
 * An empty object yields the defaults. The expected figures rely on these having no charges and a
 * margin on the sale: 26,90 of 66,90 is 40.21 %.
 */
const usual = parsePricingSettings({});
const charged = {
  taxPercent: 6,
  cardFeePercent: 3.5,
  commissionPercent: 5,
  otherPercent: 2,
  targetMarginPercent: 30,
};
/**
 * Each charge on R$ 10,01 rounds to 33 cents, 99 in all, but 9.99 % together rounds to 100. The
 * last charge must take the missing cent and become 34.
 */
const thirds = { taxPercent: 3.33, cardFeePercent: 3.33, commissionPercent: 3.33 };

test.each<{
  price: string;
  change: Partial<PricingSettings>;
  /**
   * Price to split. When left out, the price suggested for the cost is used.
   */
  cents?: number;
  cost?: number;
  parts: object;
  margin: number | null;
}>([
  {
    price: 'the suggested one without charges',
    change: {},
    parts: { Custo: 40_00, Lucro: 26_90 },
    margin: 40.21,
  },
  {
    price: 'the suggested one with all charges',
    change: charged,
    parts: {
      Custo: 40_00,
      Impostos: 4_49,
      'Taxa de cartão': 2_62,
      Comissão: 3_75,
      Outros: 1_50,
      Lucro: 22_54,
    },
    margin: 30.09,
  },
  {
    price: 'one whose charges miss a cent when rounded one by one',
    change: thirds,
    cents: 10_01,
    cost: 0,
    parts: { Custo: 0, Impostos: 33, 'Taxa de cartão': 33, Comissão: 34, Lucro: 9_01 },
    margin: 90.01,
  },
  {
    price: 'one below the cost',
    change: {},
    cents: 30_00,
    parts: { Custo: 40_00 },
    margin: -33.33,
  },
  {
    price: 'one without a cost to compare with',
    change: { marginMode: 'cost' },
    cents: 30_00,
    cost: 0,
    parts: { Custo: 0, Lucro: 30_00 },
    margin: null,
  },
])('a price is divided to the cent: $price', ({ change, cost = 40_00, cents, parts, margin }) => {
  const pricing = { ...usual, ...change };
  const price = cents ?? suggestPrice(cost, pricing).priceCents ?? 0;
  const split = splitPrice(price, cost, pricing);
  // Keyed by label, so the order of the parts isn't checked, but an extra or absent part fails.
  // The case below the cost relies on this: it must have no "Lucro".
  expect(Object.fromEntries(split.parts.map((part) => [part.label, part.cents]))).toEqual(parts);
  expect(split.marginPercent).toBe(margin);
});

// Covers both sides of the limits at 80 % and 99 %. The 'cost' cases show that the margin isn't
// counted there: charges of 50 % with a margin of 90 % still leave enough.
test.each<{ change: Partial<PricingSettings>; room: 'enough' | 'tight' | 'none' }>([
  { change: {}, room: 'enough' },
  { change: { taxPercent: 30, targetMarginPercent: 49.99 }, room: 'enough' },
  { change: { taxPercent: 30, targetMarginPercent: 50 }, room: 'tight' },
  { change: { taxPercent: 30, targetMarginPercent: 68.99 }, room: 'tight' },
  { change: { taxPercent: 30, targetMarginPercent: 69 }, room: 'none' },
  { change: { taxPercent: 50, targetMarginPercent: 90, marginMode: 'cost' }, room: 'enough' },
  { change: { taxPercent: 60, otherPercent: 39, marginMode: 'cost' }, room: 'none' },
])('$change leaves room for the cost: $room', ({ change, room }) => {
  const pricing = { ...usual, ...change };
  const { isImpossible, isTight } = pricingFeasibility(pricing);
  expect({ isImpossible, isTight }).toEqual({
    isImpossible: room === 'none',
    isTight: room === 'tight',
  });
  // The page must refuse exactly the settings for which no price can be suggested.
  expect(suggestPrice(40_00, pricing).reason === 'impossible_margin').toBe(isImpossible);
});

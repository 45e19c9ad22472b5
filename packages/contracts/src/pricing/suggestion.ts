import { roundHalfUp, roundToDecimals } from '../format/numbers.ts';
import { sumOf } from '../lists/sumOf.ts';
import { type PriceRoundingMode, roundPrice } from './rounding.ts';

/** Bases for the margin's percentage: a margin of 30% is 30% of the sale price, or 30% of the cost. */
export const marginModes = ['sale', 'cost'] as const;
type MarginMode = (typeof marginModes)[number];

/** Charges that the store pays, as percentages of the sale price, and the margin that it wants to reach. */
export interface PricingRules {
  taxPercent: number;
  cardFeePercent: number;
  commissionPercent: number;
  otherPercent: number;
  targetMarginPercent: number;
  marginMode: MarginMode;
  rounding: PriceRoundingMode;
}

interface PriceFigures {
  priceCents: number;
  /** Price before rounding. */
  rawPriceCents: number;
  chargesCents: number;
  profitCents: number;
  /** Sale price divided by cost. */
  markup: number;
}

type NoPriceFigures = { [Figure in keyof PriceFigures]: null };

type PriceSuggestion = {
  costCents: number;
  chargesPercent: number;
  marginPercent: number;
  marginMode: MarginMode;
} & (
  | (PriceFigures & { reason: null; message: null })
  | (NoPriceFigures & { reason: 'no_cost' | 'impossible_margin'; message: string })
);

export interface PriceBreakdown {
  priceCents: number;
  costCents: number;
  chargesCents: number;
  profitCents: number;
  marginOnSalePercent: number | null;
  marginOnCostPercent: number | null;
  markup: number | null;
}

// Percentages are calculated as integers, in parts per million, to avoid floating-point errors: 6.5 % + 3.99 % is
// exact.
const whole = 1_000_000;
const onePercent = 10_000;

const noPrice: NoPriceFigures = {
  priceCents: null,
  rawPriceCents: null,
  chargesCents: null,
  profitCents: null,
  markup: null,
};

export function totalChargesPercent(rules: PricingRules): number {
  return toPercent(chargesPpm(rules));
}

/** Calculates the price that leaves the target margin after all charges. If no price does, `reason` tells why. */
export function suggestPrice(
  cost: number | null | undefined,
  rules: PricingRules,
): PriceSuggestion {
  const costCents = costFrom(cost);
  const charges = chargesPpm(rules);
  const margin = toPpm(rules.targetMarginPercent);
  const onCost = rules.marginMode === 'cost';
  const base = {
    costCents,
    chargesPercent: toPercent(charges),
    marginPercent: toPercent(margin),
    marginMode: rules.marginMode,
  };

  if (costCents === 0) {
    const message =
      cost === 0
        ? 'Com custo zero, não dá para sugerir um preço.'
        : 'Informe o custo para calcular o preço sugerido.';
    return { ...base, ...noPrice, reason: 'no_cost', message };
  }

  // Part of the sale price that remains for the cost of the goods.
  const share = onCost ? whole - charges : whole - charges - margin;
  if (share <= onePercent) {
    const message = onCost
      ? 'Os encargos passam de 99% da venda. Revise imposto, taxas e comissão.'
      : 'Encargos e margem somam 99% ou mais da venda. Diminua a margem ou os encargos.';
    return { ...base, ...noPrice, reason: 'impossible_margin', message };
  }

  const raw = (costCents * (onCost ? whole + margin : whole)) / share;
  // A cheap product's price may be rounded to 0. R$ 1,00 is suggested then.
  const priceCents = roundPrice(raw, rules.rounding) || 100;
  const { chargesCents, profitCents } = analyzePrice(priceCents, costCents, rules);
  return {
    ...base,
    priceCents,
    rawPriceCents: roundToDecimals(raw, 4),
    chargesCents,
    profitCents,
    markup: roundToDecimals(priceCents / costCents, 2),
    reason: null,
    message: null,
  };
}

export function analyzePrice(
  price: number,
  cost: number | null | undefined,
  rules: PricingRules,
): PriceBreakdown {
  const priceCents = roundHalfUp(price);
  const costCents = costFrom(cost);
  const chargesCents = roundHalfUp((priceCents * chargesPpm(rules)) / whole);
  const profitCents = priceCents - costCents - chargesCents;
  const percentOfProfit = (base: number) =>
    base > 0 ? roundToDecimals((profitCents / base) * 100, 2) : null;

  return {
    priceCents,
    costCents,
    chargesCents,
    profitCents,
    marginOnSalePercent: percentOfProfit(priceCents),
    marginOnCostPercent: percentOfProfit(costCents),
    markup: costCents > 0 ? roundToDecimals(priceCents / costCents, 2) : null,
  };
}

function chargesPpm(rules: PricingRules): number {
  const { taxPercent, cardFeePercent, commissionPercent, otherPercent } = rules;
  return sumOf([taxPercent, cardFeePercent, commissionPercent, otherPercent], toPpm);
}

function toPpm(percent: number): number {
  return Number.isFinite(percent) && percent > 0 ? roundHalfUp(percent * onePercent) : 0;
}

function toPercent(ppm: number): number {
  return roundToDecimals(ppm / onePercent, 2);
}

function costFrom(cents: number | null | undefined): number {
  return Math.max(roundHalfUp(cents ?? 0), 0);
}

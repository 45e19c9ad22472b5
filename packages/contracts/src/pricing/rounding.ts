import { roundHalfUp } from '../format/numbers.ts';

export const priceRoundingModes = ['none', 'ten_cents', 'x90', 'x99', 'whole', 'whole_up'] as const;

export type PriceRoundingMode = (typeof priceRoundingModes)[number];

export const priceRoundingLabels: Readonly<Record<PriceRoundingMode, string>> = {
  none: 'Sem arredondar (centavo exato)',
  ten_cents: 'Para cima, nos 10 centavos',
  x90: 'Terminar em ,90',
  x99: 'Terminar em ,99',
  whole: 'Real mais próximo',
  whole_up: 'Real acima',
};

/** Tolerance for floating-point errors, so that a price just above a step isn't rounded up to the next one. */
const tolerance = 0.000001;

export function roundPrice(cents: number, mode: PriceRoundingMode): number {
  if (!(cents > 0)) return 0;
  switch (mode) {
    case 'ten_cents':
      return roundUpTo(10, cents);
    case 'x90':
      return lowestEndingIn(90, cents);
    case 'x99':
      return lowestEndingIn(99, cents);
    case 'whole':
      return roundHalfUp(cents / 100) * 100;
    case 'whole_up':
      return roundUpTo(100, cents);
    default:
      return roundHalfUp(cents);
  }
}

function roundUpTo(step: number, cents: number): number {
  return Math.ceil(cents / step - tolerance) * step;
}

function lowestEndingIn(ending: number, cents: number): number {
  const candidate = Math.floor(cents / 100) * 100 + ending;
  return candidate + tolerance >= cents ? candidate : candidate + 100;
}

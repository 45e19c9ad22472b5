const stepsCents = [10_00, 20_00, 50_00, 100_00, 200_00];

export const roundUpTo = (cents: number, stepCents: number) =>
  Math.ceil(cents / stepCents) * stepCents;

/** Rounder amounts above this one that a customer may hand over, at most three. */
export function cashSuggestions(amountCents: number): number[] {
  if (amountCents <= 0) return [];
  const above = stepsCents
    .map((stepCents) => roundUpTo(amountCents, stepCents))
    .filter((cents) => cents > amountCents);
  return [...new Set(above)].sort((a, b) => a - b).slice(0, 3);
}

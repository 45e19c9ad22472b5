const stepsCents = [10_00, 20_00, 50_00, 100_00, 200_00];

export const roundUpTo = (cents: number, stepCents: number) =>
  Math.ceil(cents / stepCents) * stepCents;

/** Returns up to three round amounts that a customer may hand over, all higher than the given amount. */
export function cashSuggestions(amountCents: number): number[] {
  if (amountCents <= 0) return [];
  const above = stepsCents
    .map((stepCents) => roundUpTo(amountCents, stepCents))
    .filter((cents) => cents > amountCents);
  return [...new Set(above)].sort((a, b) => a - b).slice(0, 3);
}

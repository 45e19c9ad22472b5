/** Returns up to four amounts that the customer is likely to hand over: the exact amount, then rounder ones. */
export function quickCashValues(amountCents: number): number[] {
  if (amountCents <= 0) return [];

  const roundUpTo = (stepCents: number) => Math.ceil(amountCents / stepCents) * stepCents;
  const nextAbove = (stepCents: number) => (Math.floor(amountCents / stepCents) + 1) * stepCents;

  const byLikelihood = [
    amountCents,
    roundUpTo(10_00),
    roundUpTo(50_00),
    roundUpTo(100_00),
    roundUpTo(20_00),
    nextAbove(50_00),
    nextAbove(100_00),
  ];
  return [...new Set(byLikelihood)].slice(0, 4).sort((a, b) => a - b);
}

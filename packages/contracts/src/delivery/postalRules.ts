/** The postal service's rules for packages. */
export const postalShippingRules = {
  cubicDivisor: 6_000,
  /** A cubic weight up to this is not charged by size. */
  cubicExemptUpToGrams: 5_000,
  maxWeightGrams: 30_000,
  maxSideCm: 100,
  maxSumCm: 200,
} as const;

/** What a package counts as by its size, in whole grams. */
export function cubicWeightGrams(lengthCm: number, widthCm: number, heightCm: number): number {
  return Math.ceil((lengthCm * widthCm * heightCm * 1_000) / postalShippingRules.cubicDivisor);
}

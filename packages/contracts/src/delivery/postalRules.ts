import { decimalText } from '../format/numbers.ts';

/**
 * Groups of routes in the postal service's price table:
 * - L: within one city
 * - E: within one state
 * - N: between state capitals
 * - P: between places outside the capitals
 * - I: between states
 */
export type PostalFamily = 'L' | 'E' | 'N' | 'P' | 'I';

const postalLevels = [1, 2, 3, 4] as const;
export type PostalLevelCode = `${PostalFamily}${(typeof postalLevels)[number]}`;

const anywhere = Number.POSITIVE_INFINITY;

export const postalShippingRules = {
  cubicDivisor: 6_000,
  /** Up to this cubic weight, a parcel is charged by its real weight, whatever its size. */
  cubicExemptUpToGrams: 5_000,
  maxWeightGrams: 30_000,
  maxSideCm: 100,
  maxSumCm: 200,
  minDimsCm: [11, 6, 0.4],
  declaredValue: {
    /** Insurance fee as a percentage of the declared value above the automatic coverage. */
    percent: 2,
    automaticCoverageCents: 2_563,
    maxCents: { pac: 466_829, sedex: 3_968_048 },
  },
  /** Longest distances of levels 1, 2 and 3 for each group of routes. Longer routes belong to level 4. */
  levelBandsKm: {
    L: [anywhere, anywhere, anywhere],
    E: [150, 350, 600],
    N: [450, 700, 1_100],
    P: [450, 700, 1_100],
    I: [250, 600, 1_100],
  },
  divisaKm: 75,
  metroKm: 90,
} as const;

/** Returns the column of the price table for a route: 810 km between two capitals → "N3". */
export function postalLevelOf(family: PostalFamily, km: number): PostalLevelCode {
  const level = postalShippingRules.levelBandsKm[family].findIndex((bound) => km <= bound);
  return `${family}${postalLevels[level] ?? 4}`;
}

/** Calculates a parcel's weight from its size. The postal service charges large, light parcels by this weight. */
export function cubicWeightGrams(lengthCm: number, widthCm: number, heightCm: number): number {
  return Math.ceil((lengthCm * widthCm * heightCm * 1_000) / postalShippingRules.cubicDivisor);
}

/** Formats a weight in grams as kilos: 250 → "0,25 kg". */
export const formatKg = (grams: number) => `${decimalText(grams / 1_000, 0, 2)} kg`;

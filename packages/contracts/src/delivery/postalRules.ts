import { decimalText } from '../format/numbers.ts';

/**
 * How far a parcel travels, as the price table counts it: L in one city, E within a state, N between state
 * capitals, P in the interior, I between states.
 */
export type PostalFamily = 'L' | 'E' | 'N' | 'P' | 'I';

const postalLevels = [1, 2, 3, 4] as const;
export type PostalLevelCode = `${PostalFamily}${(typeof postalLevels)[number]}`;

const anywhere = Number.POSITIVE_INFINITY;

/** The postal service's rules for packages. */
export const postalShippingRules = {
  cubicDivisor: 6_000,
  /** A cubic weight up to this is not charged by size. */
  cubicExemptUpToGrams: 5_000,
  maxWeightGrams: 30_000,
  maxSideCm: 100,
  maxSumCm: 200,
  minDimsCm: [11, 6, 0.4],
  declaredValue: {
    /** Of what the goods are worth beyond the coverage that every parcel has. */
    percent: 2,
    automaticCoverageCents: 2_563,
    maxCents: { pac: 466_829, sedex: 3_968_048 },
  },
  /** Until where the levels 1, 2 and 3 of each family reach. What is further is level 4. */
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

/** 810 km between two capitals → "N3". */
export function postalLevelOf(family: PostalFamily, km: number): PostalLevelCode {
  const level = postalShippingRules.levelBandsKm[family].findIndex((bound) => km <= bound);
  return `${family}${postalLevels[level] ?? 4}`;
}

/** What a package counts as by its size, in whole grams. */
export function cubicWeightGrams(lengthCm: number, widthCm: number, heightCm: number): number {
  return Math.ceil((lengthCm * widthCm * heightCm * 1_000) / postalShippingRules.cubicDivisor);
}

/** 250 → "0,25 kg". */
export const formatKg = (grams: number) => `${decimalText(grams / 1_000, 0, 2)} kg`;

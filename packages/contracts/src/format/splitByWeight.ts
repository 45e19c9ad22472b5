import { sumOf } from '../lists/sumOf.ts';

/**
 * Splits an integer into integer parts in proportion to the weights. All parts are rounded down first. The units that
 * are then missing from the total go to the parts that lost the most by rounding.
 */
export function splitByWeight(total: number, weights: readonly number[]): number[] {
  const weight = sumOf(weights, (each) => each);
  if (weight <= 0) return weights.map(() => 0);

  const remainders = weights.map((each) => (total * each) % weight);
  const parts = weights.map((each, index) =>
    Math.round((total * each - (remainders[index] ?? 0)) / weight),
  );
  const left = total - sumOf(parts, (part) => part);
  const next = [...remainders.entries()]
    .sort(([a, ofA], [b, ofB]) => ofB - ofA || (weights[b] ?? 0) - (weights[a] ?? 0))
    .slice(0, left)
    .map(([index]) => index);
  return parts.map((part, index) => (next.includes(index) ? part + 1 : part));
}

import { sumOf } from '../lists/sumOf.ts';

/**
 * Divides a whole number by weight into whole numbers that add up to it. What is left over goes to those who
 * miss the most of a whole one.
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

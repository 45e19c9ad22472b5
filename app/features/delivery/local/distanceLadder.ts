import type { DistancePricing } from '@torvi/contracts';

const roundDistances = [5, 10, 15, 20, 30, 50, 80];

/** Returns up to four distances in km, chosen to show how delivery prices grow. */
export function distanceLadder({ includedKm, maxKm }: DistancePricing): number[] {
  const between = roundDistances.filter((km) => km > includedKm && km < maxKm);
  const first = includedKm > 0 ? [Math.min(includedKm, maxKm)] : [];
  const all = [...new Set([...first, ...between, maxKm])].sort((a, b) => a - b);
  if (all.length <= 4) return all;
  const middle = Math.floor((all.length - 1) / 2) + 1;
  return [0, 1, middle, all.length - 1].flatMap((place) => all[place] ?? []);
}

import {
  cubicWeightGrams,
  type PackageDimensions,
  type PostalLevelCode,
  type PostalServicePrices,
  postalLevelOf,
  postalShippingRules,
  stateCapitals,
} from '@torvi/contracts';
import type { Place } from '../services/places.ts';

const { maxWeightGrams, maxSideCm, maxSumCm, cubicExemptUpToGrams } = postalShippingRules;

const isCarried = ({ weightGrams, lengthCm, widthCm, heightCm }: PackageDimensions) =>
  weightGrams <= maxWeightGrams &&
  Math.max(lengthCm, widthCm, heightCm) <= maxSideCm &&
  lengthCm + widthCm + heightCm <= maxSumCm;

const stacked = (below: PackageDimensions, above: PackageDimensions): PackageDimensions => ({
  weightGrams: below.weightGrams + above.weightGrams,
  lengthCm: Math.max(below.lengthCm, above.lengthCm),
  widthCm: Math.max(below.widthCm, above.widthCm),
  heightCm: below.heightCm + above.heightCm,
});

/** Stacks boxes into parcels that the post accepts. Null: a single box is too large or too heavy. */
export function parcelsOf(boxes: readonly PackageDimensions[]): PackageDimensions[] | null {
  const parcels: PackageDimensions[] = [];
  for (const box of boxes) {
    if (!isCarried(box)) return null;
    const last = parcels.at(-1);
    const pile = last && stacked(last, box);
    if (pile && isCarried(pile)) parcels[parcels.length - 1] = pile;
    else parcels.push(box);
  }
  return parcels;
}

/**
 * Returns the weight on which the price is based: the real weight or, for a large parcel, its cubic weight if this is
 * higher.
 */
export function chargedGrams({ weightGrams, ...box }: PackageDimensions): number {
  const cubicGrams = cubicWeightGrams(box.lengthCm, box.widthCm, box.heightCm);
  return cubicGrams > cubicExemptUpToGrams ? Math.max(cubicGrams, weightGrams) : weightGrams;
}

const isCapital = ({ city, state }: Place) =>
  stateCapitals.some((capital) => capital.city === city && capital.uf === state);

/** Returns the price level for a distance, which is a column of the price table. */
export function levelBetween(store: Place, customer: Place, km: number): PostalLevelCode {
  const isSameState = store.state === customer.state;
  if (isSameState && store.city !== null && store.city === customer.city) return 'L1';
  if (isSameState) return postalLevelOf('E', km);
  return postalLevelOf(isCapital(store) && isCapital(customer) ? 'N' : 'I', km);
}

export function tablePriceCents(
  { brackets, prices, extraKgCents }: PostalServicePrices,
  level: PostalLevelCode,
  grams: number,
): number {
  const row = brackets.findIndex(({ upToGrams }) => grams <= upToGrams);
  const fares = prices[level] ?? [];
  if (row >= 0) return fares[row] ?? 0;
  const heaviest = brackets.at(-1)?.upToGrams ?? 0;
  const extraKg = Math.ceil((grams - heaviest) / 1_000);
  return (fares.at(-1) ?? 0) + extraKg * (extraKgCents[level] ?? 0);
}

const remote: readonly (string | null)[] = ['AM', 'RR', 'AP', 'AC'];

/** Tells whether the surcharge for the far north applies, because the store or the customer is there. */
export const involvesRemoteState = (store: Place, customer: Place) =>
  remote.includes(store.state) || remote.includes(customer.state);

import type { DistancePricing } from '../company/deliverySettings.ts';
import { formatMoney } from '../format/money.ts';
import { decimalText, roundHalfUp, roundToDecimals } from '../format/numbers.ts';

interface DistanceFee {
  available: true;
  reason: null;
  priceCents: number;
  roadKm: number;
  /** Part of the distance that the base fee doesn't cover. */
  extraKm: number;
  extraCents: number;
  /** Fee before it is rounded up to a multiple of the store's `roundToCents`. */
  rawCents: number;
  /** Sentences in Portuguese that explain how the fee was calculated. */
  notes: string[];
}

interface OutOfReach {
  available: false;
  reason: string;
  priceCents: null;
  roadKm: number;
  extraKm: 0;
  extraCents: 0;
  rawCents: 0;
  notes: [];
}

type DeliveryQuote = DistanceFee | OutOfReach;

/** Calculates the fee of the store's own delivery for a road distance. */
export function quoteDistanceDelivery(distanceKm: number, pricing: DistancePricing): DeliveryQuote {
  const roadKm = roundToDecimals(Math.max(distanceKm, 0), 1);
  if (roadKm > pricing.maxKm) {
    const reason = `Fora do raio de entrega (${formatKm(roadKm)}, máximo ${formatKm(pricing.maxKm)})`;
    const nothing = { priceCents: null, extraKm: 0, extraCents: 0, rawCents: 0 } as const;
    return { available: false, reason, roadKm, ...nothing, notes: [] };
  }

  const extraKm = roundToDecimals(Math.max(roadKm - pricing.includedKm, 0), 1);
  const extraCents = roundHalfUp(extraKm * pricing.perKmCents);
  const rawCents = pricing.baseFeeCents + extraCents;
  const step = pricing.roundToCents;
  const priceCents = step > 0 ? Math.ceil(rawCents / step) * step : rawCents;

  const notes = [
    `Taxa base ${formatMoney(pricing.baseFeeCents)} cobre até ${formatKm(pricing.includedKm)}.`,
    extraKm > 0
      ? `${formatKm(extraKm)} a mais × ${formatMoney(pricing.perKmCents)} por km = ${formatMoney(extraCents)}.`
      : 'Sem km adicional.',
  ];
  if (priceCents !== rawCents) {
    notes.push(`Total ${formatMoney(rawCents)} arredondado para ${formatMoney(priceCents)}.`);
  }
  return {
    available: true,
    reason: null,
    priceCents,
    roadKm,
    extraKm,
    extraCents,
    rawCents,
    notes,
  };
}

/** Formats a distance: 2.5 → "2,5 km". From 100 km on, decimals are left out. */
export function formatKm(km: number): string {
  return `${decimalText(km, 0, km >= 100 ? 0 : 1)} km`;
}

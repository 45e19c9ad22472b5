/*
 * Works out what the store's own delivery would charge for an order and puts the answer in the
 * form that orders save. Both postal codes are resolved to places and passed to `quoteDelivery`,
 * and of the options it returns only an available local one is used. orderOf adds the charged
 * amount to the order's totals.
 */
import { normalizeCep, type ShippingQuote, todayInZone } from '@torvi/contracts';
import { placeOf } from '../services/places.ts';
import { quoteDelivery } from '../shipping/quote.ts';
import { companyOf, type StoredStore } from '../stores/stores.ts';

interface Sent {
  zipCode: string | null;
  zoneId: string | null;
  goodsCents: number;
}

/**
 * Returns the delivery fee to save with a catalogue order, for the store's own delivery. Null: the store doesn't
 * deliver to this postal code.
 */
export function ownDeliveryQuote(
  store: StoredStore,
  { zipCode, zoneId, goodsCents }: Sent,
): ShippingQuote | null {
  const company = companyOf(store);
  const settings = company.settings.delivery;
  const customer = placeOf(normalizeCep(zipCode));
  const options = quoteDelivery({
    settings,
    store: placeOf(normalizeCep(company.zipCode)),
    customer,
    zipCode: normalizeCep(zipCode) ?? '',
    zoneId,
    goodsCents,
    today: todayInZone(company.timezone),
    boxes: [],
  });
  // A local option that exists but isn't available counts as no delivery.
  const option = options.find(({ kind, available }) => kind === 'local' && available);
  if (!option) return null;
  const { city, state, precision } = customer;
  // A null price means that the fee is still to be agreed: the order is charged 0 and `toAgree` is
  // set.
  return {
    optionId: 'local',
    label: option.label,
    chargedCents: option.priceCents ?? 0,
    originalPriceCents: option.originalPriceCents,
    ruleDiscountCents: option.rule && option.discountCents,
    rule: option.rule && { ...option.rule, discountCents: option.discountCents },
    couponFreeShipping: false,
    couponShippingDiscountCents: null,
    toAgree: option.priceCents === null,
    etaDays: null,
    destination: { city, state, zipCode, precision },
    breakdown: {
      method: settings.localDelivery.feeMode,
      distanceKm: null,
      roadKm: null,
      billedWeightG: null,
      tableCents: null,
      notes: option.breakdown.notes,
    },
  };
}

import type { DayKey } from '../dates/days.ts';
import type { PostalFamily, PostalLevelCode } from './postalRules.ts';

/** How exactly a place was found from its address. */
export type GeocodePrecision = 'street' | 'city' | 'state' | 'none';

/** Where the server has placed the store. */
export interface ShippingOrigin {
  precision: GeocodePrecision;
  geocodedAt?: string;
}

export interface GeocodeStoreResult extends ShippingOrigin {
  /** For the user. */
  message: string;
}

/** One way in which an order can reach a customer, and what it costs there. */
export interface ShippingQuoteOption {
  id: string;
  kind: 'pickup' | 'local' | 'shipping';
  label: string;
  carrier: string | null;
  available: boolean;
  /** Why it can't be chosen, or why its price is still open. */
  reason: string | null;
  /** How long it takes. */
  estimate: string | null;
  /** Null: to be agreed. */
  priceCents: number | null;
  /** Before the rule of a region. */
  originalPriceCents: number | null;
  discountCents: number;
  /** What made it cheaper. */
  rule: { name: string } | null;
  breakdown: { notes: string[] };
}

/** What a customer at some postal code would pay for each way. */
export interface ShippingSimulation {
  origin: ShippingOrigin;
  destination: {
    zipCode: string;
    district: string | null;
    city: string | null;
    state: string | null;
    precision: GeocodePrecision;
  };
  options: ShippingQuoteOption[];
  cheapestOptionId: string | null;
  disclaimer: string | null;
}

/** The prices that the estimate of the postal freight starts from. */
export interface ShippingReferenceTable {
  table: { label: string; validFrom: DayKey; notes: string[] };
  services: PostalServicePrices[];
  zones: {
    family: PostalFamily;
    label: string;
    description: string;
    levels: { code: PostalLevelCode; upToKm: number | null }[];
  }[];
  sources: { label: string; url: string }[];
}

export interface PostalServicePrices {
  key: 'pac' | 'sedex';
  label: string;
  columns: PostalLevelCode[];
  brackets: { label: string; upToGrams: number }[];
  /** In cents, one for each bracket. */
  prices: Partial<Record<PostalLevelCode, number[]>>;
  extraKgCents: Partial<Record<PostalLevelCode, number>>;
  /** In working days. */
  etaDays: Partial<Record<PostalLevelCode, number>>;
}

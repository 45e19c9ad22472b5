import type { DayKey } from '../dates/days.ts';
import type { PostalFamily, PostalLevelCode } from './postalRules.ts';

/** Accuracy with which an address was located: to its street, its city or only its state. `none`: it wasn't found. */
export type GeocodePrecision = 'street' | 'city' | 'state' | 'none';

/** Location of the store, from which delivery distances are measured. */
export interface ShippingOrigin {
  precision: GeocodePrecision;
  geocodedAt?: string;
}

export interface GeocodeStoreResult extends ShippingOrigin {
  /** Result in Portuguese, shown to the user. */
  message: string;
}

/** Delivery option for one order: pickup, the store's own delivery, or shipping. */
export interface ShippingQuoteOption {
  id: string;
  kind: 'pickup' | 'local' | 'shipping';
  label: string;
  carrier: string | null;
  available: boolean;
  /** Explanation why the option can't be chosen or has no price yet. */
  reason: string | null;
  /** Delivery time as text, such as "2 dias úteis". */
  estimate: string | null;
  /** Price for the customer. Null: the option isn't available, or the store and the customer agree on a price later. */
  priceCents: number | null;
  /** Price before a shipping rule changed it. Null: no rule did, or there was no price yet. */
  originalPriceCents: number | null;
  discountCents: number;
  /** Shipping rule that changed the price. */
  rule: { name: string } | null;
  breakdown: { notes: string[] };
}

/** Delivery options and prices for a customer at some postal code. */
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

/** Price table of the postal service, from which shipping fees are estimated. */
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
  /** Prices in cents for each column of the table, one for each weight bracket. */
  prices: Partial<Record<PostalLevelCode, number[]>>;
  extraKgCents: Partial<Record<PostalLevelCode, number>>;
  /** Delivery times in working days. */
  etaDays: Partial<Record<PostalLevelCode, number>>;
}

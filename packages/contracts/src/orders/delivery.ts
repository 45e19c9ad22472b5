import * as v from 'valibot';
import { addressFields, optionalText } from '../schema/pieces.ts';

export const deliveryTypeLabels = {
  none: 'Sem entrega (retirado na hora)',
  pickup: 'Retirada na loja',
  delivery: 'Entrega local',
  shipping: 'Envio (Correios/transportadora)',
} as const;
export type DeliveryType = keyof typeof deliveryTypeLabels;
export const deliveryTypes = Object.keys(deliveryTypeLabels) as readonly DeliveryType[];

/** Tells whether an order is delivered or shipped. Only these orders have a delivery fee and an address. */
export const isBrought = (type: DeliveryType) => type === 'delivery' || type === 'shipping';

export const deliveryAddressSchema = v.object({
  ...addressFields,
  reference: optionalText(120),
  /** Delivery zone from the store's settings. */
  zoneId: optionalText(40),
});

export type DeliveryAddress = v.InferOutput<typeof deliveryAddressSchema>;

/** A calculated delivery fee, with the steps that led to it. */
export interface ShippingQuote {
  /** Delivery option: `pickup`, `local`, `pac`, `sedex` or one that the store defined. */
  optionId: string;
  label: string;
  chargedCents: number;
  /** Price before the discounts of a shipping rule and a coupon. */
  originalPriceCents: number | null;
  ruleDiscountCents: number | null;
  rule: { name: string; discountCents: number } | null;
  couponFreeShipping: boolean;
  couponShippingDiscountCents: number | null;
  /** True: store and customer still have to agree on the fee. */
  toAgree: boolean;
  /** Delivery time in working days. */
  etaDays: { min: number; max: number } | null;
  destination: {
    city: string | null;
    state: string | null;
    zipCode: string | null;
    precision: 'street' | 'city' | 'state' | 'none';
  };
  breakdown: {
    method: 'pickup' | 'fixed' | 'zones' | 'distance' | 'free' | 'to_agree' | 'calculated';
    distanceKm: number | null;
    roadKm: number | null;
    billedWeightG: number | null;
    tableCents: number | null;
    /** Explanation of the calculation, one text for each step. */
    notes: string[];
  };
}

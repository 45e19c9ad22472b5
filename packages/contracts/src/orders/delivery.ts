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

/** Only what is brought to the customer has a fee and an address. */
export const isBrought = (type: DeliveryType) => type === 'delivery' || type === 'shipping';

export const deliveryAddressSchema = v.object({
  ...addressFields,
  reference: optionalText(120),
  /** The delivery zone of the store's settings. */
  zoneId: optionalText(40),
});

/** Where an order goes. */
export type DeliveryAddress = v.InferOutput<typeof deliveryAddressSchema>;

/** How the freight of an order was found. */
export interface ShippingQuote {
  /** `pickup`, `local`, `pac`, `sedex` or another option of the store. */
  optionId: string;
  label: string;
  chargedCents: number;
  /** Before the discounts of rule and coupon. */
  originalPriceCents: number | null;
  ruleDiscountCents: number | null;
  rule: { name: string; discountCents: number } | null;
  couponFreeShipping: boolean;
  couponShippingDiscountCents: number | null;
  /** Store and customer still have to agree on the fee. */
  toAgree: boolean;
  /** In working days. */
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
    /** The steps of the calculation. */
    notes: string[];
  };
}

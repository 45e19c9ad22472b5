import * as v from 'valibot';
import {
  choice,
  dayKeyField,
  flag,
  integerFrom,
  maxLabelLength,
  maxRemarkLength,
  numberFrom,
  text,
  trimmedText,
  wholeNumber,
  withDefault,
} from '../schema/pieces.ts';
import { parseSettingsSection } from './parseSettingsSection.ts';

/** Limits of the delivery settings: ranges of numbers, lengths of texts, and numbers of items in lists. */
export const deliveryLimits = {
  nameLength: 80,
  /** Length of the text that says how long a delivery takes. */
  estimateLength: 80,
  zones: 100,
  includedKm: { min: 0, max: 100 },
  maxKm: { min: 0.5, max: 300 },
  roadFactor: { min: 1, max: 2 },
  weightGrams: { min: 1, max: 30_000 },
  /** Range for each side of a parcel. */
  sideCm: { min: 1, max: 100 },
  adjustPercent: { min: -90, max: 200 },
  extraDays: { min: 0, max: 30 },
  rules: 50,
  ruleCities: 200,
  ruleCepRanges: 100,
  ruleRadiusKm: { min: 0.5, max: 3_000 },
} as const;

interface Range {
  min: number;
  max: number;
}
const numberIn = ({ min, max }: Range) => numberFrom(min, max);
const integerIn = ({ min, max }: Range) => integerFrom(min, max);

const localId = v.pipe(v.string(), v.minLength(1), v.maxLength(40));
const name = v.pipe(
  v.string(),
  v.minLength(1, 'Campo obrigatório'),
  v.maxLength(deliveryLimits.nameLength),
);
const trimmedName = v.pipe(v.string(), v.trim(), name);
const stateCode = v.pipe(v.string(), v.regex(/^[A-Z]{2}$/));
const cep = v.pipe(v.string(), v.regex(/^\d{8}$/));
const optionalCents = withDefault(v.nullable(wholeNumber), null);
const optionalDay = withDefault(v.nullable(dayKeyField), null);
const listOf = <S extends v.GenericSchema>(item: S, max: number) =>
  v.optional(v.pipe(v.array(item), v.maxLength(max)), []);

const pickupSettingsSchema = v.object({
  enabled: flag(true),
  address: withDefault(text(maxRemarkLength), ''),
  instructions: withDefault(text(maxRemarkLength), ''),
});

const deliveryZoneSchema = v.object({ id: localId, name, feeCents: wholeNumber });
export type DeliveryZone = v.InferOutput<typeof deliveryZoneSchema>;

/** Fees for the store's own delivery, by road distance. */
const distancePricingSchema = v.object({
  baseFeeCents: withDefault(wholeNumber, 600),
  /** Distance that the base fee covers. */
  includedKm: withDefault(numberIn(deliveryLimits.includedKm), 2),
  perKmCents: withDefault(wholeNumber, 150),
  /** Longest distance for deliveries. The store doesn't deliver to customers who live farther away. */
  maxKm: withDefault(numberIn(deliveryLimits.maxKm), 15),
  /** The fee is rounded up to a multiple of this amount. 0: no rounding. */
  roundToCents: withDefault(integerFrom(0, 1_000), 50),
  /** Factor that turns the straight-line distance into an estimate of the road distance. */
  roadFactor: withDefault(numberIn(deliveryLimits.roadFactor), 1.3),
});
export type DistancePricing = v.InferOutput<typeof distancePricingSchema>;

const localFeeModes = ['fixed', 'zones', 'distance', 'free', 'to_agree'] as const;

const localDeliverySettingsSchema = v.object({
  enabled: flag(false),
  feeMode: withDefault(choice(localFeeModes), 'fixed'),
  feeCents: withDefault(wholeNumber, 0),
  zones: listOf(deliveryZoneSchema, deliveryLimits.zones),
  distance: withDefault(distancePricingSchema, {}),
  /** Order total from which local delivery is free. Null: delivery isn't free for any total. */
  freeAboveCents: optionalCents,
  estimate: withDefault(text(deliveryLimits.estimateLength), ''),
});

const packageDimensionsSchema = v.object({
  weightGrams: withDefault(integerIn(deliveryLimits.weightGrams), 300),
  lengthCm: withDefault(numberIn(deliveryLimits.sideCm), 25),
  widthCm: withDefault(numberIn(deliveryLimits.sideCm), 20),
  heightCm: withDefault(numberIn(deliveryLimits.sideCm), 5),
});
export type PackageDimensions = v.InferOutput<typeof packageDimensionsSchema>;

export const postalServices = ['pac', 'sedex'] as const;

/** Settings for shipping fees that are calculated from the postal service's price table. */
const calculatedShippingSchema = v.object({
  services: v.optional(v.pipe(v.array(choice(postalServices)), v.minLength(1), v.maxLength(2)), [
    ...postalServices,
  ]),
  adjustPercent: withDefault(numberIn(deliveryLimits.adjustPercent), 0),
  handlingFeeCents: withDefault(wholeNumber, 0),
  /** Working days that the store needs before it posts a parcel. */
  extraDays: withDefault(integerIn(deliveryLimits.extraDays), 1),
  declaredValue: flag(false),
  /** Weight and size for products that have none of their own. */
  defaultPackage: withDefault(packageDimensionsSchema, {}),
});
export type CalculatedShipping = v.InferOutput<typeof calculatedShippingSchema>;

const shippingFeeModes = ['fixed', 'to_agree', 'calculated'] as const;

const shippingSettingsSchema = v.object({
  enabled: flag(false),
  label: withDefault(text(maxLabelLength), 'Envio pelos Correios / transportadora'),
  feeMode: withDefault(choice(shippingFeeModes), 'to_agree'),
  feeCents: withDefault(wholeNumber, 0),
  calculated: withDefault(calculatedShippingSchema, {}),
  estimate: withDefault(text(deliveryLimits.estimateLength), ''),
});

export const shippingRuleScopes = ['all', 'states', 'cities', 'cep_ranges', 'radius'] as const;
export const shippingRuleScopeLabels = {
  all: 'Todo o Brasil',
  states: 'Estados',
  cities: 'Cidades',
  cep_ranges: 'Faixas de CEP',
  radius: 'Raio da loja',
};
const shippingRuleTargets = ['all', 'local', 'shipping'] as const;
export const shippingRuleEffects = ['free', 'percent', 'fixed', 'fixed_price'] as const;
export const shippingRuleEffectLabels = {
  free: 'Frete grátis',
  percent: '% de desconto',
  fixed: 'R$ de desconto',
  fixed_price: 'Preço fixo',
};

/** Rule that makes delivery free, cheaper or fixed in price, for all customers or for those of some region. */
const shippingRuleSchema = v.object({
  id: localId,
  name: trimmedName,
  active: flag(true),
  scope: withDefault(choice(shippingRuleScopes), 'all'),
  states: listOf(stateCode, 27),
  cities: listOf(v.object({ city: trimmedName, state: stateCode }), deliveryLimits.ruleCities),
  cepRanges: listOf(v.object({ from: cep, to: cep }), deliveryLimits.ruleCepRanges),
  radiusKm: withDefault(v.nullable(numberIn(deliveryLimits.ruleRadiusKm)), null),
  appliesTo: withDefault(choice(shippingRuleTargets), 'all'),
  effect: withDefault(choice(shippingRuleEffects), 'free'),
  /** Percentage off, cents off, or the fixed price in cents, depending on `effect`. */
  value: withDefault(wholeNumber, 0),
  minOrderCents: optionalCents,
  startsOn: optionalDay,
  endsOn: optionalDay,
  /** Text that customers see about the rule. Empty: a text is built from the rule's conditions. */
  badge: withDefault(trimmedText(deliveryLimits.nameLength), ''),
});
export type ShippingRule = v.InferOutput<typeof shippingRuleSchema>;

export const deliverySettingsSchema = v.object({
  pickup: withDefault(pickupSettingsSchema, {}),
  localDelivery: withDefault(localDeliverySettingsSchema, {}),
  shipping: withDefault(shippingSettingsSchema, {}),
  rules: listOf(shippingRuleSchema, deliveryLimits.rules),
});
export type DeliverySettings = v.InferOutput<typeof deliverySettingsSchema>;

export function parseDeliverySettings(stored: unknown): DeliverySettings {
  return parseSettingsSection(deliverySettingsSchema, stored);
}

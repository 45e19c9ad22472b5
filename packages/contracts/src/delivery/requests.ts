import * as v from 'valibot';
import { deliverySettingsSchema } from '../company/deliverySettings.ts';
import { orderItemSchema } from '../orders/requests.ts';
import { centsField, flag, integerFrom, optionalText } from '../schema/pieces.ts';

const side = (min: number) =>
  v.pipe(v.number(), v.minValue(min), v.maxValue(100, 'Máximo de 100 cm por lado'));

/** A package by its measures. */
const shippingPackageSchema = v.object({
  weightGrams: v.pipe(
    v.number(),
    v.integer(),
    v.minValue(1, 'Informe o peso em gramas'),
    v.maxValue(30_000, 'Máximo de 30 kg por volume'),
  ),
  lengthCm: side(1),
  widthCm: side(1),
  heightCm: side(0.4),
  quantity: v.optional(integerFrom(1, 100), 1),
});
export type ShippingPackage = v.InferOutput<typeof shippingPackageSchema>;

/** Without items and without a package, the store's usual package is sent. */
export const shippingSimulateSchema = v.object({
  zipCode: v.pipe(
    v.string('CEP inválido. Informe os 8 números.'),
    v.trim(),
    v.regex(/^\d{5}-?\d{3}$/, 'CEP inválido. Informe os 8 números.'),
  ),
  /** Of the house. */
  number: optionalText(20),
  /** The neighbourhood that was chosen; else the one of the postal code. */
  zoneId: optionalText(40),
  items: v.optional(
    v.pipe(
      v.array(v.pick(orderItemSchema, ['productId', 'variantId', 'quantity', 'notes'])),
      v.minLength(1),
      v.maxLength(200),
    ),
  ),
  package: v.optional(shippingPackageSchema),
  /** What the goods are worth; else the prices of the items. */
  subtotalCents: v.optional(centsField),
  /** Settings that are still being edited, in place of the saved ones. */
  delivery: v.optional(deliverySettingsSchema),
});
export type ShippingSimulateRequest = v.InferInput<typeof shippingSimulateSchema>;

export const geocodeStoreSchema = v.object({
  /** Also when nothing has changed since the last time. */
  force: flag(false),
});

import * as v from 'valibot';
import { deliverySettingsSchema } from '../company/deliverySettings.ts';
import { orderItemSchema } from '../orders/requests.ts';
import { centsField, flag, integerFrom, optionalText } from '../schema/pieces.ts';

const side = (min: number) =>
  v.pipe(v.number(), v.minValue(min), v.maxValue(100, 'Máximo de 100 cm por lado'));

/** Weight and size of a parcel, and how many such parcels are sent. */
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

/**
 * Request for the delivery options to a postal code. Without `items` and `package`, the store's default package is
 * assumed.
 */
export const shippingSimulateSchema = v.object({
  zipCode: v.pipe(
    v.string('CEP inválido. Informe os 8 números.'),
    v.trim(),
    v.regex(/^\d{5}-?\d{3}$/, 'CEP inválido. Informe os 8 números.'),
  ),
  /** House number. */
  number: optionalText(20),
  /** Id of the delivery zone that was chosen. Absent: the zone is found from the postal code's neighbourhood. */
  zoneId: optionalText(40),
  items: v.optional(
    v.pipe(
      v.array(v.pick(orderItemSchema, ['productId', 'variantId', 'quantity', 'notes'])),
      v.minLength(1),
      v.maxLength(200),
    ),
  ),
  package: v.optional(shippingPackageSchema),
  /** Value of the goods. Absent: the sum of the items' prices. */
  subtotalCents: v.optional(centsField),
  /** Unsaved delivery settings to try out. Absent: the saved ones are used. */
  delivery: v.optional(deliverySettingsSchema),
});
export type ShippingSimulateRequest = v.InferInput<typeof shippingSimulateSchema>;

export const geocodeStoreSchema = v.object({
  /** True: locates the store again even if its postal code hasn't changed. */
  force: flag(false),
});

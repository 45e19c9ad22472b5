import * as v from 'valibot';
import {
  addressFields,
  centsField,
  dayKeyField,
  flag,
  maxNameLength,
  optionalEmailField,
  optionalText,
  phoneField,
  requiredText,
  tagsField,
  taxIdField,
} from '../schema/pieces.ts';

/** Stands for the year of a birthday whose year nobody knows. */
export const placeholderBirthYear = 1900;

/** The year that stands for an unknown one had no 29 February. */
const birthDateField = v.union([v.literal(`${placeholderBirthYear}-02-29`), dayKeyField]);

export const maxCustomerNotesLength = 2_000;

export const customerSchema = v.object({
  name: requiredText(maxNameLength, 'Informe o nome do cliente'),
  /** In international form, digits only. */
  phone: phoneField,
  email: optionalEmailField,
  /** A CPF or CNPJ without its marks. */
  document: taxIdField,
  /** In the year `placeholderBirthYear` when that was not given. */
  birthDate: v.nullish(birthDateField, null),
  notes: optionalText(maxCustomerNotesLength),
  ...addressFields,
  tags: tagsField,
  allowCredit: flag(true),
  /** The most that the customer may owe; null means no limit. */
  creditLimitCents: v.nullish(centsField, null),
  marketingConsent: flag(false),
});
export type CustomerInput = v.InferInput<typeof customerSchema>;

/** Fields that are not sent keep what is stored. */
export const customerChangeSchema = v.partial(customerSchema);
export type CustomerChangeInput = v.InferInput<typeof customerChangeSchema>;

export interface Customer extends v.InferOutput<typeof customerSchema> {
  id: string;
  /** Below zero the customer owes the shop. */
  balanceCents: number;
  source: string;
  createdAt: string;
  ordersCount: number;
  totalSpentCents: number;
  lastPurchaseAt: string | null;
}

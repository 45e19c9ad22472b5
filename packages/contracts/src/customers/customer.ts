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

/** Year that is stored when only the day and month of a birthday are known. */
export const placeholderBirthYear = 1900;

/** 1900 was no leap year, so a birthday on 29 February of an unknown year is allowed separately. */
const birthDateField = v.union([v.literal(`${placeholderBirthYear}-02-29`), dayKeyField]);

export const maxCustomerNotesLength = 2_000;

export const customerSchema = v.object({
  name: requiredText(maxNameLength, 'Informe o nome do cliente'),
  /** Phone number with the country code, digits only: "5511987654321". */
  phone: phoneField,
  email: optionalEmailField,
  /** CPF or CNPJ without punctuation. */
  document: taxIdField,
  /** Date of birth, in the year `placeholderBirthYear` if the real year is unknown. */
  birthDate: v.nullish(birthDateField, null),
  notes: optionalText(maxCustomerNotesLength),
  ...addressFields,
  tags: tagsField,
  allowCredit: flag(true),
  /** Highest debt that the customer may have. Null: no limit. */
  creditLimitCents: v.nullish(centsField, null),
  marketingConsent: flag(false),
});
export type CustomerInput = v.InferInput<typeof customerSchema>;

/** Body of a change to a customer. Absent fields keep their stored value. */
export const customerChangeSchema = v.partial(customerSchema);
export type CustomerChangeInput = v.InferInput<typeof customerChangeSchema>;

export interface Customer extends v.InferOutput<typeof customerSchema> {
  id: string;
  /** Balance of the customer account. Negative: the customer owes the store. */
  balanceCents: number;
  /** Time of the latest entry that lowered the debt, such as a payment or a return. Null: none so far. */
  debtLoweredAt: string | null;
  source: string;
  createdAt: string;
  ordersCount: number;
  totalSpentCents: number;
  lastPurchaseAt: string | null;
}

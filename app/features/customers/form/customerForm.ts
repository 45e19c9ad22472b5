/*
 * Converts between a stored customer, the values that the form edits, and the input that is sent.
 * Missing data becomes empty text on the way in and null again on the way out. Validation runs on
 * the payload and not on the raw values, so it judges what would really be sent.
 */
import {
  type Customer,
  type CustomerInput,
  customerSchema,
  type FieldMessages,
  faultsIn,
  nationalDigits,
} from '@torvi/contracts';
import { emptyToNull } from '#core/form/emptyToNull.ts';

/** Form values. Phone, document and postal code hold digits only. */
export interface CustomerFormValues {
  name: string;
  phone: string;
  email: string;
  document: string;
  birthDate: string | null;
  notes: string;
  zipCode: string;
  street: string;
  number: string;
  complement: string;
  district: string;
  city: string;
  state: string;
  tags: string[];
  allowCredit: boolean;
  creditLimitCents: number | null;
  marketingConsent: boolean;
}

/**
 * An existing customer's phone wins over the prefill even when it is empty. A new customer starts
 * with credit allowed and without marketing consent.
 */
export function customerToForm(
  customer: Customer | undefined,
  prefill: { name?: string | null; phone?: string | null } = {},
): CustomerFormValues {
  return {
    name: customer?.name ?? prefill.name ?? '',
    phone: nationalDigits(customer ? customer.phone : prefill.phone),
    email: customer?.email ?? '',
    document: customer?.document ?? '',
    birthDate: customer?.birthDate ?? null,
    notes: customer?.notes ?? '',
    zipCode: customer?.zipCode ?? '',
    street: customer?.street ?? '',
    number: customer?.number ?? '',
    complement: customer?.complement ?? '',
    district: customer?.district ?? '',
    city: customer?.city ?? '',
    state: customer?.state ?? '',
    tags: customer?.tags ?? [],
    allowCredit: customer?.allowCredit ?? true,
    creditLimitCents: customer?.creditLimitCents ?? null,
    marketingConsent: customer?.marketingConsent ?? false,
  };
}

/**
 * The spread must come first, so that the two fields after it win. A name of only spaces is sent
 * as an empty string, not as null.
 */
export function customerPayload(values: CustomerFormValues): CustomerInput {
  return {
    ...emptyToNull(values),
    name: values.name.trim(),
    creditLimitCents: values.creditLimitCents || null,
  };
}

/**
 * Schema faults are spread last and replace the length message: +351912345678 has 13 characters
 * and fails the length check, but the user sees the message about foreign phones.
 */
export function checkCustomer(values: CustomerFormValues): FieldMessages {
  const { phone } = values;
  return {
    ...(phone !== '' &&
      phone.length !== 10 &&
      phone.length !== 11 && { phone: 'Telefone incompleto. Informe o DDD e o número.' }),
    ...faultsIn(customerSchema, customerPayload(values)),
  };
}

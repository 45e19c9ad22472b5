/*
 * Translates between a supplier record and the values of its form, and checks what was typed.
 * Inside the form, absent text is an empty string; on the way out, supplierPayload turns it into
 * null. The check runs on that same payload, so the schema judges what would be sent.
 */
import {
  type FieldMessages,
  faultsIn,
  nationalDigits,
  type Supplier,
  type SupplierInput,
  supplierSchema,
} from '@torvi/contracts';
import { emptyToNull } from '#core/form/emptyToNull.ts';

/** Values of the supplier form. Phone numbers have no country code. */
export interface SupplierFormValues {
  name: string;
  legalName: string;
  document: string;
  contactName: string;
  whatsapp: string;
  phone: string;
  email: string;
  zipCode: string;
  street: string;
  number: string;
  district: string;
  city: string;
  state: string;
  notes: string;
  isActive: boolean;
}

/**
 * The given name counts only when there is no supplier. A new supplier starts as active.
 */
export function supplierToForm(supplier: Supplier | undefined, name = ''): SupplierFormValues {
  return {
    name: supplier?.name ?? name,
    legalName: supplier?.legalName ?? '',
    document: supplier?.document ?? '',
    contactName: supplier?.contactName ?? '',
    whatsapp: nationalDigits(supplier?.whatsapp),
    phone: nationalDigits(supplier?.phone),
    email: supplier?.email ?? '',
    zipCode: supplier?.zipCode ?? '',
    street: supplier?.street ?? '',
    number: supplier?.number ?? '',
    district: supplier?.district ?? '',
    city: supplier?.city ?? '',
    state: supplier?.state ?? '',
    notes: supplier?.notes ?? '',
    isActive: supplier?.isActive ?? true,
  };
}

/**
 * The name is set after the spread so that it stays a string: "  " becomes "", which the check
 * answers with the message for a missing name.
 */
export const supplierPayload = (values: SupplierFormValues): SupplierInput => ({
  ...emptyToNull(values),
  name: values.name.trim(),
});

export function checkSupplier(values: SupplierFormValues): FieldMessages {
  return faultsIn(supplierSchema, supplierPayload(values));
}

import * as v from 'valibot';
import { pageQuery } from '../schema/lists.ts';
import {
  cepField,
  flag,
  maxNameLength,
  maxNotesLength,
  optionalEmailField,
  optionalText,
  phoneField,
  queryBoolean,
  queryInteger,
  requiredText,
  searchText,
  stateField,
  taxIdField,
  trimmedText,
} from '../schema/pieces.ts';

export const maxLegalNameLength = 160;

export const supplierSchema = v.object({
  name: requiredText(maxNameLength, 'Informe o nome do fornecedor'),
  legalName: optionalText(maxLegalNameLength),
  document: taxIdField,
  contactName: optionalText(maxNameLength),
  email: optionalEmailField,
  phone: phoneField,
  whatsapp: phoneField,
  zipCode: cepField,
  street: optionalText(160),
  number: optionalText(20),
  district: optionalText(80),
  city: optionalText(80),
  state: stateField,
  notes: optionalText(maxNotesLength),
  isActive: flag(true),
  /** Saves a document that another supplier has already, such as that of a branch. */
  allowDuplicate: v.optional(v.boolean()),
});
export type SupplierInput = v.InferInput<typeof supplierSchema>;

/** Fields that are not sent keep what is stored. */
export const supplierChangeSchema = v.partial(supplierSchema);
export type SupplierChangeInput = v.InferInput<typeof supplierChangeSchema>;

export const supplierListQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, 200, 50),
  q: searchText,
  document: v.optional(trimmedText(30)),
  active: v.optional(queryBoolean),
  /** Only the deleted ones, which are left out otherwise. */
  deleted: v.optional(queryBoolean),
});

/** With the refusal of a document that others have already. */
export interface DuplicateDocument {
  reason: 'DUPLICATE_DOCUMENT';
  duplicates: { id: string; name: string }[];
}

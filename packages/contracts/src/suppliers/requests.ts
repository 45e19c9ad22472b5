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
  /** True: allows a document (CPF or CNPJ) that another supplier already has. */
  allowDuplicate: v.optional(v.boolean()),
});
export type SupplierInput = v.InferInput<typeof supplierSchema>;

/** Changes to a supplier. Absent fields stay as they are. */
export const supplierChangeSchema = v.partial(supplierSchema);
export type SupplierChangeInput = v.InferInput<typeof supplierChangeSchema>;

export const supplierListQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, 200, 50),
  q: searchText,
  document: v.optional(trimmedText(30)),
  active: v.optional(queryBoolean),
  /** True: only deleted suppliers. Otherwise they are left out. */
  deleted: v.optional(queryBoolean),
});

/** Error details when other suppliers already have the same document (CPF or CNPJ). */
export interface DuplicateDocument {
  reason: 'DUPLICATE_DOCUMENT';
  duplicates: { id: string; name: string }[];
}

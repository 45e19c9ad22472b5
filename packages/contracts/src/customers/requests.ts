import * as v from 'valibot';
import { paymentMethodTypes } from '../orders/payments.ts';
import { pageQuery } from '../schema/lists.ts';
import {
  centsField,
  choice,
  flag,
  maxEmailLength,
  maxNameLength,
  maxRemarkLength,
  optionalText,
  queryBoolean,
  requiredText,
  searchText,
  withDefault,
} from '../schema/pieces.ts';
import { ledgerEntryTypes } from './account.ts';

const customerListFilters = [
  'all',
  'debtors',
  'with_credit',
  'inactive_60d',
  'birthdays_month',
] as const;
export type CustomerListFilter = (typeof customerListFilters)[number];

const customerListSorts = ['name', 'recent', 'top_spent', 'balance_asc', 'last_purchase'] as const;
export type CustomerListSort = (typeof customerListSorts)[number];

export const customerListQuerySchema = v.object({
  ...pageQuery,
  q: searchText,
  filter: withDefault(choice(customerListFilters), 'all'),
  sort: withDefault(choice(customerListSorts), 'name'),
  /** True: only customers whose account balance isn't zero. */
  withBalance: v.optional(queryBoolean),
});
export type CustomerListQuery = v.InferInput<typeof customerListQuerySchema>;

export const birthdaysQuerySchema = v.object({
  /** Month from 1 to 12. Absent: the current month. */
  month: v.optional(
    v.pipe(
      v.union([v.string(), v.number()]),
      v.transform(Number),
      v.integer('Mês inválido (use 1 a 12)'),
      v.minValue(1, 'Mês inválido (use 1 a 12)'),
      v.maxValue(12, 'Mês inválido (use 1 a 12)'),
    ),
  ),
});

const adjustmentDirections = ['debit', 'credit'] as const;
/** Direction of a correction: a debit raises the customer's debt, a credit lowers it. */
export type AdjustmentDirection = (typeof adjustmentDirections)[number];

/**
 * New entry in a customer account. The amount is always positive; type and direction tell whether the debt rises or
 * falls.
 */
export const accountEntrySchema = v.object({
  type: choice(ledgerEntryTypes),
  amountCents: v.pipe(v.optional(centsField, 0), v.minValue(1, 'Informe um valor')),
  direction: v.optional(choice(adjustmentDirections)),
  paymentMethod: v.nullish(choice(paymentMethodTypes), null),
  /** Id of the payment method in the store's settings, where its fees and finance account are defined. */
  methodId: optionalText(40),
  note: optionalText(maxRemarkLength),
});
export type AccountEntryInput = v.InferInput<typeof accountEntrySchema>;

export const maxImportedContacts = 5_000;

export const contactsImportSchema = v.object({
  contacts: v.pipe(
    v.array(
      v.object({
        name: requiredText(maxNameLength),
        phone: optionalText(30),
        email: optionalText(maxEmailLength),
      }),
    ),
    v.minLength(1),
    v.maxLength(maxImportedContacts),
  ),
  skipDuplicates: flag(true),
});
export type ContactsImportInput = v.InferInput<typeof contactsImportSchema>;

export const statementLinkSchema = v.object({
  /** True: creates a new link and makes the previous one invalid. */
  regenerate: flag(false),
});

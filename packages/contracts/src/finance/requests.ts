import * as v from 'valibot';
import { paymentMethodTypes, paymentProviders } from '../orders/payments.ts';
import { pageQuery } from '../schema/lists.ts';
import {
  amountField,
  choice,
  colorField,
  dateOrDateTimeField,
  dayKeyField,
  flag,
  idField,
  integerFrom,
  maxCodeLength,
  maxLabelLength,
  maxNameLength,
  maxNotesLength,
  optionalIdField,
  optionalText,
  queryBoolean,
  queryInteger,
  requiredText,
  searchText,
  signedCentsField,
  trimmedText,
  withDefault,
} from '../schema/pieces.ts';
import { financeAccountTypes } from './account.ts';
import { dreGroups } from './categories.ts';
import {
  entryDateFields,
  entryOrigins,
  entryStatusFilters,
  maxEntriesAtOnce,
  maxEntryTextLength,
  maxRepeatMonths,
} from './entries.ts';
import { entryTypes } from './entryTypes.ts';

const paymentMethod = v.nullish(choice(paymentMethodTypes), null);

// Entries ------------------------------------------------------------------------------------------

const entryFields = {
  type: choice(entryTypes),
  description: requiredText(maxEntryTextLength, 'Descreva o lançamento'),
  amountCents: amountField,
  categoryId: optionalIdField,
  dueDate: dayKeyField,
  paid: flag(false),
  paidAt: v.nullish(dateOrDateTimeField, null),
  paymentMethod,
  counterparty: optionalText(maxNameLength),
  customerId: optionalIdField,
  notes: optionalText(maxNotesLength),
  accountId: optionalIdField,
  competenceDate: v.nullish(dayKeyField, null),
  supplierId: optionalIdField,
  documentNumber: optionalText(maxCodeLength),
};

export const financeEntrySchema = v.object({
  ...entryFields,
  /** Number of entries to create, one for each month on the same day. */
  repeatMonths: withDefault(integerFrom(1, maxRepeatMonths), 1),
});
export type FinanceEntryInput = v.InferInput<typeof financeEntrySchema>;

/** Body of a change to an entry. Absent fields keep their stored value. */
export const financeEntryChangeSchema = v.partial(v.object(entryFields));
export type EntryUpdateRequest = v.InferInput<typeof financeEntryChangeSchema>;

const idOrNone = v.union([v.literal('none'), idField]);

export const entryListQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, 200, 50),
  type: v.optional(choice(entryTypes)),
  status: v.optional(choice(entryStatusFilters)),
  categoryId: v.optional(idOrNone),
  accountId: v.optional(idOrNone),
  supplierId: v.optional(idField),
  recurrenceId: v.optional(idField),
  dreGroup: v.optional(choice(dreGroups)),
  /** First day of the period. `to` is the last day, included. */
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
  dateField: withDefault(choice(entryDateFields), 'due'),
  origin: v.optional(choice(entryOrigins)),
  reconciled: v.optional(queryBoolean),
  includeTransfers: v.optional(queryBoolean),
  q: searchText,
  sort: v.optional(choice(['date_asc', 'date_desc', 'amount_desc', 'amount_asc'])),
});
export type EntryListQuery = v.InferInput<typeof entryListQuerySchema>;

/** Payment of an entry, with its date, payment method and account. */
export const entryPaySchema = v.object({
  paidAt: v.optional(dateOrDateTimeField),
  /** Payment method. Absent: the method that is saved in the entry stays. */
  paymentMethod: v.optional(v.nullable(choice(paymentMethodTypes))),
  /** Account that the money leaves or reaches. Null: the default account, even if another one is saved in the entry. */
  accountId: optionalIdField,
});
export type EntryPayRequest = v.InferInput<typeof entryPaySchema>;

/** Entries of a series to delete: only this one, this and all later ones, or all. */
const entryDeleteScopes = ['one', 'future', 'all'] as const;
export type EntryDeleteScope = (typeof entryDeleteScopes)[number];
export const entryDeleteQuerySchema = v.object({
  scope: withDefault(choice(entryDeleteScopes), 'one'),
});

export const entryBatchSchema = v.object({
  ids: v.pipe(
    v.array(idField),
    v.minLength(1, 'Selecione ao menos um lançamento'),
    v.maxLength(maxEntriesAtOnce, `Selecione no máximo ${maxEntriesAtOnce} lançamentos`),
  ),
  action: choice(['pay', 'unpay', 'delete', 'recategorize']),
  paidAt: v.optional(dateOrDateTimeField),
  /**
   * Account for all payments. Null: each entry's own account, or else the account of its payment method, or else the
   * default account.
   */
  accountId: optionalIdField,
  categoryId: optionalIdField,
});
export type EntryBatchRequest = v.InferInput<typeof entryBatchSchema>;

// Categories ---------------------------------------------------------------------------------------

const categoryFields = {
  name: requiredText(maxLabelLength),
  color: v.nullish(colorField, null),
  /**
   * Group in the income statement. Null: not part of the statement. Absent: the default group for the category's type.
   */
  dreGroup: v.optional(v.nullable(choice(dreGroups))),
};
export const financeCategorySchema = v.object({ ...categoryFields, type: choice(entryTypes) });
export type FinanceCategoryInput = v.InferInput<typeof financeCategorySchema>;
export const financeCategoryChangeSchema = v.partial(v.object(categoryFields));
export type FinanceCategoryChange = v.InferInput<typeof financeCategoryChangeSchema>;

// Accounts -----------------------------------------------------------------------------------------

const accountFields = {
  name: requiredText(maxLabelLength, 'Dê um nome para a conta'),
  type: withDefault(choice(financeAccountTypes), 'bank'),
  institution: optionalText(maxLabelLength),
  color: v.nullish(colorField, null),
  openingBalanceCents: withDefault(signedCentsField, 0),
  openingDate: v.optional(dayKeyField),
  sortOrder: v.optional(integerFrom(0, 999)),
};
export const financeAccountCreateSchema = v.object({
  ...accountFields,
  isDefault: v.optional(v.boolean()),
});
export type FinanceAccountInput = v.InferInput<typeof financeAccountCreateSchema>;

export const financeAccountUpdateSchema = v.partial(
  v.object({
    ...accountFields,
    /** Only `true` is allowed. To replace the default account, send `true` for another account. */
    isDefault: v.literal(true),
    isActive: v.boolean(),
  }),
);
export type FinanceAccountChange = v.InferInput<typeof financeAccountUpdateSchema>;

export const accountListQuerySchema = v.object({ includeArchived: v.optional(queryBoolean) });

/**
 * Payment methods and providers whose money goes to the account. Those that aren't listed are removed from the account.
 */
export const paymentRoutingSchema = v.object({
  methodIds: v.pipe(v.array(v.pipe(trimmedText(40), v.minLength(1))), v.maxLength(30)),
  providers: v.optional(v.pipe(v.array(choice(paymentProviders)), v.maxLength(2)), []),
});
export type PaymentRouting = v.InferInput<typeof paymentRoutingSchema>;

export const accountStatementQuerySchema = v.object({
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
});

// Transfers ----------------------------------------------------------------------------------------

const accountToChoose = (message: string) =>
  v.pipe(v.string(message), v.minLength(1, message), idField);

export const accountTransferSchema = v.pipe(
  v.object({
    fromAccountId: accountToChoose('Escolha a conta de origem'),
    toAccountId: accountToChoose('Escolha a conta de destino'),
    amountCents: amountField,
    date: dayKeyField,
    description: optionalText(maxEntryTextLength),
    notes: optionalText(maxNotesLength),
  }),
  v.forward(
    v.check(
      ({ fromAccountId, toAccountId }) => fromAccountId !== toAccountId,
      'Escolha contas diferentes.',
    ),
    ['toAccountId'],
  ),
);
export type AccountTransferInput = v.InferInput<typeof accountTransferSchema>;

export const transferListQuerySchema = v.object({
  ...pageQuery,
  accountId: v.optional(idField),
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
});
export type TransferListQuery = v.InferInput<typeof transferListQuerySchema>;

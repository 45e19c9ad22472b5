import type { DayKey, FinanceEntry } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { similarText } from '../database/similarText.ts';
import { searchText } from '../database/where.ts';

/** Fields that aren't stored, since they depend on other records or on today's date. */
type Derived =
  | 'displayStatus'
  | 'effectiveCompetenceDate'
  | 'accountName'
  | 'categoryName'
  | 'categoryColor'
  | 'categoryDreGroup'
  | 'lockedReason';

export interface StoredEntry extends Omit<FinanceEntry, Derived> {
  companyId: string;
  /** The day of `paidAt` in the store's time zone. */
  paidOn: DayKey | null;
  /** Values from before the payment, which are restored if the payment is undone. Null: nothing to restore. */
  before: EntryPayment | null;
  /** Expected amount, if the bank statement has replaced it with another one. */
  foreseenCents?: number | null;
  /** Id of the recurrence that created this entry. `occurrence` is the month or week that the entry is for. */
  recurrenceId: string | null;
  occurrence: DayKey | null;
  createdAt: string;
}

export type EntryPayment = Pick<
  FinanceEntry,
  'status' | 'paidAt' | 'accountId' | 'paymentMethod'
> & { paidOn: DayKey | null };

export const paymentFieldsOf = (entry: StoredEntry): EntryPayment => {
  const { status, paidAt, paidOn, accountId, paymentMethod } = entry;
  return { status, paidAt, paidOn, accountId, paymentMethod };
};

/** Returns the amount that was expected before the entry took the amount of the bank statement. */
export const foreseenCentsOf = ({
  foreseenCents,
  amountCents,
}: Pick<StoredEntry, 'foreseenCents' | 'amountCents'>): number => foreseenCents ?? amountCents;

const searchedTextsOf = (entry: StoredEntry) => [
  entry.description,
  entry.supplierName,
  entry.counterparty,
  entry.documentNumber,
];

export const entries = new Collection('finance_entries', {
  columns: (entry: StoredEntry) => ({
    companyId: entry.companyId,
    type: entry.type,
    status: entry.status,
    amountCents: entry.amountCents,
    dueDate: entry.dueDate,
    paidOn: entry.paidOn,
    competence: entry.competenceDate ?? entry.dueDate,
    accountId: entry.accountId,
    categoryId: entry.categoryId,
    supplierId: entry.supplierId,
    purchaseId: entry.purchaseId,
    orderId: entry.orderId,
    groupId: entry.groupId,
    transferId: entry.transferId,
    recurrenceId: entry.recurrenceId,
    origin: entry.origin,
    reconciled: entry.reconciled,
    words: searchText(...searchedTextsOf(entry)),
    similarText: similarText(...searchedTextsOf(entry)),
  }),
  indexes: [
    ['companyId', 'dueDate', ...filtered()],
    ['companyId', 'paidOn', ...filtered()],
    ['companyId', 'competence', ...filtered()],
    ['companyId', 'similarText'],
    ['companyId', 'status', 'dueDate', 'type', 'amountCents'],
    ['companyId', 'accountId', 'paidOn', 'type', 'amountCents', 'transferId'],
    ['companyId', 'supplierId', 'status'],
    ['purchaseId'],
    ['orderId'],
    ['groupId'],
    ['transferId'],
    ['recurrenceId', 'dueDate'],
  ],
});

/**
 * Returns the columns by which lists are filtered. With them in the index, the database needn't read the entries
 * themselves.
 */
function filtered() {
  return [
    'type',
    'status',
    'transferId',
    'categoryId',
    'accountId',
    'supplierId',
    'recurrenceId',
    'origin',
    'reconciled',
    'amountCents',
    'words',
  ] as const;
}

/** Default values of a new entry. */
export const plainEntry = {
  status: 'pending',
  competenceDate: null,
  paidAt: null,
  paidOn: null,
  before: null,
  accountId: null,
  categoryId: null,
  paymentMethod: null,
  supplierId: null,
  supplierName: null,
  counterparty: null,
  customerId: null,
  documentNumber: null,
  notes: null,
  installment: null,
  installments: null,
  groupId: null,
  origin: 'manual',
  transferId: null,
  purchaseId: null,
  orderId: null,
  chargeId: null,
  reconciled: false,
  recurrenceId: null,
  occurrence: null,
} satisfies Partial<StoredEntry>;

/**
 * Returns what the activity log says about a new or deleted entry: whether it is income or an expense, and if it is
 * paid, the day and the account whose balance changes.
 */
export const entryFacts = ({ type, paidOn, accountId }: StoredEntry) => ({
  type,
  ...(paidOn && { paidOn, accountId }),
});

import type { DayKey, FinanceEntry } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { searchText } from '../database/where.ts';

/** What follows from other records, or from the day on which somebody looks. */
type Derived =
  | 'displayStatus'
  | 'effectiveCompetenceDate'
  | 'accountName'
  | 'categoryName'
  | 'categoryColor'
  | 'categoryDreGroup'
  | 'lockedReason';

/** A line of the shop's books as it is kept. */
export interface StoredEntry extends Omit<FinanceEntry, Derived> {
  companyId: string;
  /** The day of `paidAt` in the store's time zone. */
  paidOn: DayKey | null;
  /** What paying it has changed, as it was. */
  before: EntryPayment | null;
  /** What it was to cost, where the bank's statement said otherwise. */
  foreseenCents?: number | null;
  /** The fixed bill that it stands for, and the due day which that bill foresaw. */
  recurrenceId: string | null;
  occurrence: DayKey | null;
  createdAt: string;
}

/** Whether, when, from where and how an entry was paid. */
export type EntryPayment = Pick<
  FinanceEntry,
  'status' | 'paidAt' | 'accountId' | 'paymentMethod'
> & { paidOn: DayKey | null };

export const paymentFieldsOf = (entry: StoredEntry): EntryPayment => {
  const { status, paidAt, paidOn, accountId, paymentMethod } = entry;
  return { status, paidAt, paidOn, accountId, paymentMethod };
};

/** What an entry was to cost, whatever the bank says of it. */
export const foreseenCentsOf = ({
  foreseenCents,
  amountCents,
}: Pick<StoredEntry, 'foreseenCents' | 'amountCents'>): number => foreseenCents ?? amountCents;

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
    words: searchText(
      entry.description,
      entry.supplierName,
      entry.counterparty,
      entry.documentNumber,
    ),
  }),
  indexes: [
    ['companyId', 'dueDate', ...filtered()],
    ['companyId', 'paidOn', ...filtered()],
    ['companyId', 'competence', ...filtered()],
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

/** What lists leave entries out by, so that nothing else is read for it. */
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

/** What every entry has until it is told otherwise. */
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

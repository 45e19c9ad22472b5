import type { DayKey } from '../dates/days.ts';
import type { PagedList } from '../lists/pages.ts';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { DreGroup } from './categories.ts';
import type { EntryType } from './entryTypes.ts';

export const maxEntryTextLength = 160;
/** Highest number of entries that one request can change. */
export const maxEntriesAtOnce = 200;
export const maxRepeatMonths = 60;

type EntryStatus = 'pending' | 'paid' | 'canceled';

/** Labels for the status that users see. For an unpaid entry, the status depends on its due date. */
export const entryStatusLabels = {
  pending: 'A vencer',
  due_today: 'Vence hoje',
  overdue: 'Vencido',
  paid: 'Pago',
  canceled: 'Cancelado',
} as const;
export type EntryDisplayStatus = keyof typeof entryStatusLabels;

/** Status filters of the entry list. `pending` finds all unpaid entries, `upcoming` only those due after today. */
export const entryStatusFilters = [
  'pending',
  'upcoming',
  'due_today',
  'overdue',
  'paid',
  'canceled',
] as const;
export type EntryStatusFilter = (typeof entryStatusFilters)[number];

export const entryOriginLabels = {
  manual: 'Lançado à mão',
  recurrence: 'Despesa ou receita fixa',
  purchase: 'Compra de mercadoria',
  order: 'Venda (devolução)',
  charge: 'Pagamento online',
  transfer: 'Transferência entre contas',
} as const;
type EntryOrigin = keyof typeof entryOriginLabels;
export const entryOrigins = Object.keys(entryOriginLabels) as readonly EntryOrigin[];

/** Dates of an entry by which the list can be filtered. */
export const entryDateFieldLabels = {
  due: 'Vencimento',
  paid: 'Pagamento',
  competence: 'Competência',
} as const;
export type EntryDateField = keyof typeof entryDateFieldLabels;
export const entryDateFields = Object.keys(entryDateFieldLabels) as readonly EntryDateField[];

/** Income or expense in the store's books, paid or still to be paid. */
export interface FinanceEntry {
  id: string;
  type: EntryType;
  description: string;
  /** Amount, always positive. `type` tells whether it is income or an expense. */
  amountCents: number;
  status: EntryStatus;
  displayStatus: EntryDisplayStatus;
  dueDate: DayKey;
  /** Day that decides in which month of the income statement the entry counts. Null: the due date decides. */
  competenceDate: DayKey | null;
  effectiveCompetenceDate: DayKey;
  paidAt: string | null;
  /** Account of the payment. Null: none was chosen. */
  accountId: string | null;
  accountName: string | null;
  categoryId: string | null;
  categoryName: string | null;
  categoryColor: string | null;
  /** Group in the income statement. Null: the entry has no category, or its category isn't part of the statement. */
  categoryDreGroup: DreGroup | null;
  paymentMethod: PaymentMethodType | null;
  supplierId: string | null;
  supplierName: string | null;
  /** Person or company that pays or is paid, if not a registered supplier. */
  counterparty: string | null;
  customerId: string | null;
  documentNumber: string | null;
  notes: string | null;
  /** Position in a series of monthly entries, starting at 1. Null: not part of a series. */
  installment: number | null;
  installments: number | null;
  /** Id that all entries of a series share. */
  groupId: string | null;
  origin: EntryOrigin;
  /** Id that both entries of a transfer share. */
  transferId: string | null;
  purchaseId: string | null;
  orderId: string | null;
  chargeId: string | null;
  /** True if the entry is matched with a line of a bank statement. */
  reconciled: boolean;
  /** Explanation in Portuguese why the entry's payment can't be changed. Null: it can. */
  lockedReason: string | null;
}

/** Returns the entry's amount, negative for expenses. */
export const signedCentsOf = ({ type, amountCents }: Pick<FinanceEntry, 'type' | 'amountCents'>) =>
  type === 'income' ? amountCents : -amountCents;

/** Totals of all matching entries on all pages. Canceled entries are only included in `count`. */
export interface EntryTotals {
  incomeCents: number;
  expenseCents: number;
  balanceCents: number;
  count: number;
}

export interface EntryListPage extends PagedList<FinanceEntry> {
  totals: EntryTotals;
}

export interface EntryCreateResult {
  entries: FinanceEntry[];
}

export interface BatchResult {
  affected: number;
  skipped: { reason: string }[];
}

import type { DayKey } from '../dates/days.ts';
import type { PagedList } from '../lists/pages.ts';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { DreGroup } from './categories.ts';
import type { EntryType } from './entryTypes.ts';

/** Of an entry's description. */
export const maxEntryTextLength = 160;
/** How many are changed by one request. */
export const maxEntriesAtOnce = 200;
export const maxRepeatMonths = 60;

type EntryStatus = 'pending' | 'paid' | 'canceled';

/** How an entry stands against today. */
export const entryStatusLabels = {
  pending: 'A vencer',
  due_today: 'Vence hoje',
  overdue: 'Vencido',
  paid: 'Pago',
  canceled: 'Cancelado',
} as const;
export type EntryDisplayStatus = keyof typeof entryStatusLabels;

/** `pending` finds whatever is still open, `upcoming` only what is not due yet. */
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

/** Which of its days a period applies to. */
export const entryDateFieldLabels = {
  due: 'Vencimento',
  paid: 'Pagamento',
  competence: 'Competência',
} as const;
export type EntryDateField = keyof typeof entryDateFieldLabels;
export const entryDateFields = Object.keys(entryDateFieldLabels) as readonly EntryDateField[];

/** Money that came or went, or will: a bill, a rent, what a purchase costs. */
export interface FinanceEntry {
  id: string;
  type: EntryType;
  description: string;
  /** Always above 0: the type says which way it goes. */
  amountCents: number;
  status: EntryStatus;
  displayStatus: EntryDisplayStatus;
  dueDate: DayKey;
  /** The day in whose month it counts, where that is not the due day. */
  competenceDate: DayKey | null;
  effectiveCompetenceDate: DayKey;
  paidAt: string | null;
  /** Null: none was chosen. */
  accountId: string | null;
  accountName: string | null;
  categoryId: string | null;
  categoryName: string | null;
  categoryColor: string | null;
  /** Null: outside the result. */
  categoryDreGroup: DreGroup | null;
  paymentMethod: PaymentMethodType | null;
  supplierId: string | null;
  supplierName: string | null;
  /** Who pays or is paid, when it is no supplier. */
  counterparty: string | null;
  customerId: string | null;
  documentNumber: string | null;
  notes: string | null;
  /** Its place in a series, from 1. */
  installment: number | null;
  installments: number | null;
  /** What the entries of a series share. */
  groupId: string | null;
  origin: EntryOrigin;
  /** What both sides of a transfer share. */
  transferId: string | null;
  purchaseId: string | null;
  orderId: string | null;
  chargeId: string | null;
  /** Matched with a line of the bank's statement. */
  reconciled: boolean;
  /** Why it cannot be changed, to read. */
  lockedReason: string | null;
}

/** What it adds to what the shop has. */
export const signedCentsOf = ({ type, amountCents }: Pick<FinanceEntry, 'type' | 'amountCents'>) =>
  type === 'income' ? amountCents : -amountCents;

/** Of all entries that were found, not only of a page. Canceled ones add nothing. */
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

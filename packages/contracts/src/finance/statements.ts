import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';
import type { PagedList } from '../lists/pages.ts';
import { pageQuery } from '../schema/lists.ts';
import {
  choice,
  dayKeyField,
  idField,
  maxNotesLength,
  optionalIdField,
  optionalText,
  queryBoolean,
  queryInteger,
  requiredText,
} from '../schema/pieces.ts';
import { type EntryDisplayStatus, type FinanceEntry, maxEntryTextLength } from './entries.ts';

/**
 * Statuses of a bank statement's lines. `matched`: linked to an existing entry or customer payment. `created`: a new
 * entry was created from the line.
 */
const reconciliationStatuses = ['pending', 'matched', 'created', 'ignored'] as const;
export type ReconciliationStatus = (typeof reconciliationStatuses)[number];

export interface StatementImport {
  id: string;
  fileName: string;
  periodStart: DayKey | null;
  periodEnd: DayKey | null;
  linesCount: number;
  /** Number of lines that still have the status `pending`. */
  pendingCount: number;
  createdAt: string;
}

export interface StatementLine {
  id: string;
  /** Day of the transaction, possibly followed by its time. */
  postedAt: string;
  /** Amount, negative for money that left the account. */
  amountCents: number;
  /** Description as the bank wrote it. */
  description: string;
  status: ReconciliationStatus;
  /** Best suggestion, which the user can accept with one tap. Null: no suggestion is clearly the best. */
  autoSuggestion: MatchSuggestion | null;
  suggestions: MatchSuggestion[];
  /** Entry that belongs to the line. Null: none, or a customer payment belongs to the line. */
  entry: {
    id: string;
    description: string;
    categoryName: string | null;
    displayStatus: EntryDisplayStatus;
  } | null;
}

export const suggestionKindLabels = {
  entry: 'Lançamento',
  sale: 'Venda',
  fiado: 'Fiado recebido',
} as const;
type MatchSuggestionKind = keyof typeof suggestionKindLabels;

export interface MatchSuggestion {
  kind: MatchSuggestionKind;
  /** Id of an entry, or reference to a customer payment: "sale:<order>:<payment>", "fiado:<entry>". */
  ref: string;
  description: string;
  date: DayKey;
  amountCents: number;
  paid: boolean;
  /** Explanation of the suggestion in Portuguese. */
  reason: string;
  /** Quality of the match, at most 100. */
  score: number;
  /** Whether the payment was reversed later. The line then probably belongs to another payment. */
  isUndone?: boolean;
}

/**
 * Tells whether the amounts of a bill and of a bank statement's line are similar: neither is more than twice the other.
 */
export const isLikeAmount = (foreseenCents: number, cents: number) =>
  cents <= 2 * foreseenCents && foreseenCents <= 2 * cents;

/**
 * Largest difference between a bill and the amount that was paid, as a share of the bill. It is above 10 %, the usual
 * fine for rent that is paid late.
 */
export const mostBillChange = 0.15;

/**
 * Tells whether the entry belongs to a transfer, an order or an online charge. The amount and the account of such an
 * entry are taken as correct, even if a bank line differs.
 */
export const isBoundEntry = ({
  transferId,
  orderId,
  chargeId,
}: Pick<FinanceEntry, 'transferId' | 'orderId' | 'chargeId'>): boolean =>
  Boolean(transferId || orderId || chargeId);

type PaidBill = Pick<
  FinanceEntry,
  | 'type'
  | 'status'
  | 'paymentMethod'
  | 'amountCents'
  | 'dueDate'
  | 'transferId'
  | 'orderId'
  | 'chargeId'
>;

/**
 * Tells whether a bill was paid late and recorded without the fine that the bank line includes. `line.amountCents` is
 * negative for money that left the account.
 */
export function lacksFine(bill: PaidBill, line: { day: DayKey; amountCents: number }): boolean {
  const { type, status, paymentMethod, amountCents, dueDate } = bill;
  const isPaidBill = type === 'expense' && status === 'paid' && paymentMethod !== 'cash';
  const isLate = line.day > dueDate;
  const fine = -line.amountCents - amountCents;
  return (
    isPaidBill && isLate && !isBoundEntry(bill) && fine > 0 && fine <= mostBillChange * amountCents
  );
}

export interface StatementLinePage extends PagedList<StatementLine> {
  /** Number of lines by status, in all statements of the account. */
  counts: Record<ReconciliationStatus, number>;
}

export interface StatementUploadResult {
  imported: number;
  /** Number of lines that an earlier file already contained. */
  duplicates: number;
  /** Account balance according to the file. Null: the file doesn't contain it. */
  bank: { balanceCents: number | null; balanceDate: DayKey | null };
  warnings: string[];
}

export const statementLineQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, 200, 50),
  status: v.optional(choice(reconciliationStatuses)),
  importId: v.optional(idField),
});

/** Statement file in base64, for clients that send JSON instead of a form. The file can have up to `maxUploadBytes`. */
export const statementUploadSchema = v.object({
  fileName: requiredText(200, 'Informe o nome do arquivo'),
  contentBase64: v.pipe(
    v.string('Envie o arquivo do extrato'),
    v.minLength(4, 'Envie o arquivo do extrato'),
    v.maxLength(2_800_000, 'Arquivo muito grande (máximo 2 MB)'),
  ),
  invertSigns: v.optional(queryBoolean),
});

const uuid = '[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}';
const receiptReference = new RegExp(`^(sale:${uuid}:\\d{1,2}|fiado:${uuid})$`, 'i');

export const statementMatchSchema = v.pipe(
  v.object({
    entryId: v.optional(idField),
    movementRef: v.optional(v.pipe(v.string(), v.regex(receiptReference, 'Referência inválida'))),
  }),
  v.check(
    ({ entryId, movementRef }) => (entryId === undefined) !== (movementRef === undefined),
    'Escolha um lançamento ou um recebimento para conciliar.',
  ),
);
export type StatementMatchInput = v.InferInput<typeof statementMatchSchema>;

/** New entry for a statement line. The line provides the date, the amount and the account. */
export const statementCreateSchema = v.object({
  categoryId: optionalIdField,
  description: optionalText(maxEntryTextLength),
  supplierId: optionalIdField,
  competenceDate: v.nullish(dayKeyField, null),
  notes: optionalText(maxNotesLength),
});
export type StatementCreateInput = v.InferInput<typeof statementCreateSchema>;

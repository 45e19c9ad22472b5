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
import { type EntryDisplayStatus, maxEntryTextLength } from './entries.ts';

/** `matched`: found in the books. `created`: entered from the line. */
const reconciliationStatuses = ['pending', 'matched', 'created', 'ignored'] as const;
export type ReconciliationStatus = (typeof reconciliationStatuses)[number];

/** A file that the bank exported. */
export interface StatementImport {
  id: string;
  fileName: string;
  periodStart: DayKey | null;
  periodEnd: DayKey | null;
  linesCount: number;
  /** Still to reconcile. */
  pendingCount: number;
  createdAt: string;
}

/** What the bank says happened. */
export interface StatementLine {
  id: string;
  /** Begins with the day. */
  postedAt: string;
  /** Below 0 when it went out. */
  amountCents: number;
  /** The bank's own words. */
  description: string;
  status: ReconciliationStatus;
  /** So likely that one tap is enough. */
  autoSuggestion: MatchSuggestion | null;
  suggestions: MatchSuggestion[];
  /** Null for one that stands for what customers paid. */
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
  /** The id of an entry, or of a receipt: "sale:<order>:<payment>", "fiado:<entry>". */
  ref: string;
  description: string;
  date: DayKey;
  amountCents: number;
  paid: boolean;
  /** Why it fits, to read. */
  reason: string;
  /** Up to 100. */
  score: number;
}

/** A bill may cost up to twice what was foreseen, or down to half of it. */
export const isLikeAmount = (foreseenCents: number, cents: number) =>
  cents <= 2 * foreseenCents && foreseenCents <= 2 * cents;

export interface StatementLinePage extends PagedList<StatementLine> {
  /** Of all lines of the account. */
  counts: Record<ReconciliationStatus, number>;
}

export interface StatementUploadResult {
  imported: number;
  /** Lines that came with an earlier file. */
  duplicates: number;
  /** What the bank says the account holds, where it says so. */
  bank: { balanceCents: number | null; balanceDate: DayKey | null };
  warnings: string[];
}

export const statementLineQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, 200, 50),
  status: v.optional(choice(reconciliationStatuses)),
  importId: v.optional(idField),
});

/** The file as text, for those who send no form. It holds up to `maxUploadBytes`. */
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

/** An entry made out of a line. What the line says itself is taken from there. */
export const statementCreateSchema = v.object({
  categoryId: optionalIdField,
  description: optionalText(maxEntryTextLength),
  supplierId: optionalIdField,
  competenceDate: v.nullish(dayKeyField, null),
  notes: optionalText(maxNotesLength),
});
export type StatementCreateInput = v.InferInput<typeof statementCreateSchema>;

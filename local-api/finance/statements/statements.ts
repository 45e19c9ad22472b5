import type { DayKey, ReconciliationStatus } from '@torvi/contracts';
import { Collection } from '../../database/collection.ts';
import type { EntryPayment } from '../entries.ts';

/** Imported bank statement file. Files without new lines aren't stored. */
export interface StoredStatement {
  id: string;
  companyId: string;
  accountId: string;
  fileName: string;
  periodStart: DayKey | null;
  periodEnd: DayKey | null;
  createdAt: string;
}

export const statements = new Collection('finance_statements', {
  columns: ({ companyId, accountId }: StoredStatement) => ({ companyId, accountId }),
  indexes: [['companyId'], ['accountId']],
});

export interface StoredStatementLine {
  id: string;
  companyId: string;
  accountId: string;
  statementId: string;
  day: DayKey;
  amountCents: number;
  description: string;
  /** Id that the bank has given to the line. Null: the file has no ids. */
  bankId: string | null;
  status: ReconciliationStatus;
  /** Entry that was matched with the line or created from it. `receiptId` is the matched customer payment. */
  entryId: string | null;
  receiptId: string | null;
  /** Payment data of the entry from before the match, to restore it if the match is undone. */
  before: Omit<EntryPayment, 'paymentMethod'> | null;
}

export const statementLines = new Collection('finance_statement_lines', {
  columns: (line: StoredStatementLine) => ({
    companyId: line.companyId,
    accountId: line.accountId,
    statementId: line.statementId,
    status: line.status,
    day: line.day,
    amountCents: line.amountCents,
  }),
  indexes: [
    ['companyId'],
    ['accountId', 'status', 'day', 'statementId'],
    ['accountId', 'day', 'status', 'amountCents'],
    ['accountId', 'amountCents', 'day'],
    ['statementId', 'status'],
  ],
});

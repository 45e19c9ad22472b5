import type { DayKey, ReconciliationStatus } from '@torvi/contracts';
import { Collection } from '../../database/collection.ts';
import type { EntryPayment } from '../entries.ts';

/** A file that a bank exported, as far as it brought anything new. */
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
  /** What the bank calls it, where it does. */
  bankId: string | null;
  status: ReconciliationStatus;
  /** What it was matched with, or the entry made out of it. */
  entryId: string | null;
  receiptId: string | null;
  /** What the match has changed in the entry, as it was. */
  before: Omit<EntryPayment, 'paymentMethod'> | null;
}

export const statementLines = new Collection('finance_statement_lines', {
  columns: ({ companyId, accountId, statementId, status, day }: StoredStatementLine) => ({
    companyId,
    accountId,
    statementId,
    status,
    day,
  }),
  indexes: [
    ['companyId'],
    ['accountId', 'status', 'day', 'statementId'],
    ['accountId', 'day'],
    ['statementId', 'status'],
  ],
});

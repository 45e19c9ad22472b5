import { randomUUID } from 'node:crypto';
import { addDays, type DayKey, normalizeSearch, signedCentsOf } from '@torvi/contracts';
import { customers } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import type { StoredAccount } from '../finance/accounts.ts';
import { entries, paymentFieldsOf } from '../finance/entries.ts';
import {
  type StoredStatementLine,
  statementLines,
  statements,
} from '../finance/statements/statements.ts';
import { takings } from '../finance/takings.ts';
import { momentOf, today } from './moments.ts';

/** Number of lines at the end of the statement that are left for the user to match. */
const pendingLineCount = 5;

/** A line of the statement, with the customer payment or the entry that it will be matched with. */
type DemoLine = Pick<StoredStatementLine, 'day' | 'amountCents' | 'description'> &
  Partial<Pick<StoredStatementLine, 'entryId' | 'receiptId' | 'before'>>;

/** Saves a bank statement of the last 6 days. All lines but the latest are matched with the books. */
export function addStatement(db: Db, { id: accountId, companyId }: StoredAccount) {
  const periodStart = addDays(today(), -6);
  const periodEnd = addDays(today(), -1);
  const period = { from: periodStart, before: today() };
  const bankFee = { day: periodEnd, amountCents: -49_90, description: 'TARIFA PACOTE DE SERVICOS' };
  const bookedLines = [...pixLines(db, companyId, period), ...entryLines(db, accountId, period)];
  const lines = [...bookedLines.sort((a, b) => a.day.localeCompare(b.day)), bankFee];

  const statementId = randomUUID();
  statements.put(db, {
    id: statementId,
    companyId,
    accountId,
    fileName: `extrato-${periodEnd}.ofx`,
    periodStart,
    periodEnd,
    createdAt: momentOf(0, 0.2),
  });
  const file = { companyId, accountId, statementId };
  for (const line of lines.slice(0, -pendingLineCount)) addMatchedLine(db, file, line);
  for (const line of lines.slice(-pendingLineCount)) addPendingLine(db, file, line);
}

type StatementOfLine = Pick<StoredStatementLine, 'companyId' | 'accountId' | 'statementId'>;

function addPendingLine(
  db: Db,
  file: StatementOfLine,
  { day, amountCents, description }: DemoLine,
): StoredStatementLine {
  return statementLines.put(db, {
    ...file,
    id: randomUUID(),
    day,
    amountCents,
    description,
    bankId: null,
    status: 'pending',
    entryId: null,
    receiptId: null,
    before: null,
  });
}

/** Saves a line as matched, and marks its payment or entry as reconciled. */
function addMatchedLine(db: Db, file: StatementOfLine, line: DemoLine) {
  const { entryId, receiptId, before } = line;
  const { id } = addPendingLine(db, file, line);
  statementLines.change(db, id, { status: 'matched', entryId, receiptId, before });
  if (entryId) entries.change(db, entryId, { reconciled: true });
  if (receiptId) takings.change(db, receiptId, { reconciled: true });
}

interface Period {
  from: DayKey;
  before: DayKey;
}

function pixLines(db: Db, companyId: string, period: Period): DemoLine[] {
  const pixPayments = takings.find(db, { companyId, landsOn: period, route: 'pix' });
  return pixPayments.map(({ id, landsOn, netCents, customerId }) => ({
    day: landsOn,
    amountCents: netCents,
    description: bankDescription('PIX RECEBIDO', customers.get(db, customerId)?.name),
    receiptId: id,
  }));
}

function entryLines(db: Db, accountId: string, period: Period): DemoLine[] {
  const paidEntries = entries.find(db, { accountId, status: 'paid', paidOn: period });
  return paidEntries.map((entry) => {
    const { paymentMethod, ...paymentBeforeMatch } = paymentFieldsOf(entry);
    const kind = entry.type === 'income' ? 'CREDITO' : 'PAGTO';
    return {
      day: entry.paidOn ?? entry.dueDate,
      amountCents: signedCentsOf(entry),
      description: bankDescription(kind, entry.description),
      entryId: entry.id,
      before: paymentBeforeMatch,
    };
  });
}

/** Returns a description as banks write it: in capitals, without accents. */
const bankDescription = (kind: string, details = '') =>
  `${kind} ${normalizeSearch(details).toUpperCase()}`.trim();

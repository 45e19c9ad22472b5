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

type Line = Pick<StoredStatementLine, 'day' | 'amountCents' | 'description'> &
  Partial<Pick<StoredStatementLine, 'entryId' | 'receiptId' | 'before'>>;

/** What the bank said of the last days. All but the latest lines have found their place in the books. */
export function addStatement(db: Db, { id: accountId, companyId }: StoredAccount) {
  const [periodStart, periodEnd] = [addDays(today(), -6), addDays(today(), -1)];
  const days = { from: periodStart, before: today() };
  const lines = [...paidByPix(db, companyId, days), ...bookedIn(db, accountId, days)]
    .sort((a, b) => a.day.localeCompare(b.day))
    .concat({ day: periodEnd, amountCents: -49_90, description: 'TARIFA PACOTE DE SERVICOS' });

  const statementId = randomUUID();
  const fileName = `extrato-${periodEnd}.ofx`;
  const createdAt = momentOf(0, 0.2);
  const about = { companyId, accountId, fileName, periodStart, periodEnd, createdAt };
  statements.put(db, { ...about, id: statementId });
  const ofFile = { companyId, accountId, statementId, bankId: null };
  const untreated = { status: 'pending', entryId: null, receiptId: null, before: null } as const;
  for (const [index, { day, amountCents, description, ...match }] of lines.entries()) {
    const line = { ...ofFile, ...untreated, id: randomUUID(), day, amountCents, description };
    const isMatched = index < lines.length - 5;
    statementLines.put(db, isMatched ? { ...line, ...match, status: 'matched' } : line);
    if (!isMatched) continue;
    if (match.entryId) entries.change(db, match.entryId, { reconciled: true });
    if (match.receiptId) takings.change(db, match.receiptId, { reconciled: true });
  }
}

interface Days {
  from: DayKey;
  before: DayKey;
}

function paidByPix(db: Db, companyId: string, landsOn: Days): Line[] {
  return takings
    .find(db, { companyId, landsOn, route: 'pix' })
    .map(({ id, landsOn: day, netCents, customerId }) => ({
      day,
      amountCents: netCents,
      description: inBankWords('PIX RECEBIDO', customers.get(db, customerId)?.name),
      receiptId: id,
    }));
}

function bookedIn(db: Db, accountId: string, paidOn: Days): Line[] {
  return entries.find(db, { accountId, status: 'paid', paidOn }).map((entry) => {
    const { paymentMethod, ...before } = paymentFieldsOf(entry);
    return {
      day: entry.paidOn ?? entry.dueDate,
      amountCents: signedCentsOf(entry),
      description: inBankWords(entry.type === 'income' ? 'CREDITO' : 'PAGTO', entry.description),
      entryId: entry.id,
      before,
    };
  });
}

const inBankWords = (kind: string, what = '') =>
  `${kind} ${normalizeSearch(what).toUpperCase()}`.trim();

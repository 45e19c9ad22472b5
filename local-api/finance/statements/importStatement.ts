import { randomUUID } from 'node:crypto';
import {
  addDays,
  countLabel,
  earlierDay,
  laterDay,
  normalizeSearch,
  type StatementUploadResult,
} from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import type { ApiContext } from '../../server/handle.ts';
import { refuse } from '../../server/refusal.ts';
import { financeAccounts } from '../accounts.ts';
import { type BankLine, type BankStatement, readStatement } from './readStatement.ts';
import { type StoredStatementLine, statementLines, statements } from './statements.ts';

export interface UploadedStatement {
  fileName: string;
  statement: BankStatement;
}

export async function readUpload(c: ApiContext): Promise<UploadedStatement> {
  const form = await c.req.parseBody().catch(() => ({}) as Record<string, undefined>);
  const { file, invertSigns } = form;
  if (!(file instanceof File)) throw refuse.fields({ file: 'Envie o arquivo do extrato' });
  const content = new Uint8Array(await file.arrayBuffer());
  return {
    fileName: file.name.slice(0, 200) || 'Extrato',
    statement: readStatement(content, invertSigns === 'true'),
  };
}

export function importStatement(call: Call<UploadedStatement>): StatementUploadResult {
  const { db, storeId: companyId } = call;
  const { fileName, statement } = call.body;
  const { id: accountId } = call.named(financeAccounts, 'Conta não encontrada.');
  const { lines, unread, periodStart, periodEnd, balanceCents, balanceDate } = statement;

  const days = lines.map(({ day }) => day);
  const period = { from: days.reduce(earlierDay), before: addDays(days.reduce(laterDay), 1) };
  const fresh = withoutKnown(lines, statementLines.find(db, { accountId, day: period }));
  if (fresh.length > 0) {
    const statementId = randomUUID();
    const createdAt = new Date().toISOString();
    const about = { companyId, accountId, fileName, periodStart, periodEnd, createdAt };
    statements.put(db, { ...about, id: statementId });
    const untreated = { status: 'pending', entryId: null, receiptId: null, before: null } as const;
    for (const line of fresh) {
      const id = randomUUID();
      statementLines.put(db, { ...line, ...untreated, id, companyId, accountId, statementId });
    }
  }
  const lost = countLabel(unread, 'linha não pôde ser lida', 'linhas não puderam ser lidas');
  return {
    imported: fresh.length,
    duplicates: lines.length - fresh.length,
    bank: { balanceCents, balanceDate },
    warnings: unread > 0 ? [`${lost}. Confira no extrato do banco.`] : [],
  };
}

/**
 * Each line that is known stands for one of the file, so that equal ones of the same day all count. Some banks
 * number their lines anew for every file: then what a line says decides.
 */
function withoutKnown(
  lines: readonly BankLine[],
  known: readonly StoredStatementLine[],
): BankLine[] {
  const byNumber = ({ bankId, day, amountCents }: BankLine) =>
    bankId && [bankId, day, amountCents].join(' ');
  const byWords = ({ day, amountCents, description }: BankLine) =>
    [day, amountCents, normalizeSearch(description)].join(' ');

  let [left, waiting] = [lines, known];
  for (const keyOf of [byNumber, byWords]) {
    const found = new Map<string, StoredStatementLine[]>();
    for (const each of waiting) {
      const key = keyOf(each);
      if (key) found.set(key, [...(found.get(key) ?? []), each]);
    }
    const taken = new Set<StoredStatementLine>();
    left = left.filter((line) => {
      const match = found.get(keyOf(line) ?? '')?.shift();
      if (match) taken.add(match);
      return !match;
    });
    waiting = waiting.filter((each) => !taken.has(each));
  }
  return [...left];
}

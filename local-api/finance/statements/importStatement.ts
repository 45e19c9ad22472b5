import { randomUUID } from 'node:crypto';
import {
  check,
  countLabel,
  earlierDay,
  groupedBy,
  laterDay,
  normalizeSearch,
  type StatementUploadResult,
  statementUploadSchema,
} from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { wholeDays } from '../../server/lists.ts';
import { refuse } from '../../server/refusal.ts';
import type { ApiContext } from '../../server/serverContext.ts';
import { requireAccountFromUrl } from '../accounts.ts';
import type { BankLine } from './directions.ts';
import { type BankStatement, readStatement } from './readStatement.ts';
import { type StoredStatementLine, statementLines, statements } from './statements.ts';

interface UploadedStatement {
  fileName: string;
  statement: BankStatement;
}

/** The app sends a form, other programs may send JSON. */
export async function readUpload(c: ApiContext): Promise<UploadedStatement> {
  const isForm = c.req.header('content-type')?.startsWith('multipart/');
  const { fileName, content, invertSigns } = await (isForm ? readForm(c) : readJson(c));
  return {
    fileName: fileName.slice(0, 200) || 'Extrato',
    statement: readStatement(content, invertSigns),
  };
}

async function readForm(c: ApiContext) {
  const form = await c.req.parseBody().catch(() => ({}) as Record<string, undefined>);
  const { file, invertSigns } = form;
  if (!(file instanceof File)) throw refuse.fields({ file: 'Envie o arquivo do extrato' });
  const content = new Uint8Array(await file.arrayBuffer());
  return { fileName: file.name, content, invertSigns: invertSigns === 'true' };
}

async function readJson(c: ApiContext) {
  const sent = check(statementUploadSchema, await c.req.json().catch(() => ({})));
  if (!sent.ok) throw refuse.fields(sent.fields);
  const { fileName, contentBase64, invertSigns = false } = sent.value;
  return { fileName, content: Buffer.from(contentBase64, 'base64'), invertSigns };
}

export function importStatement(call: Call<UploadedStatement>): StatementUploadResult {
  const { db, storeId: companyId } = call;
  const { fileName, statement } = call.body;
  const { id: accountId } = requireAccountFromUrl(call);
  const { lines, unread, periodStart, periodEnd, balanceCents, balanceDate } = statement;

  const days = lines.map(({ day }) => day);
  const period = wholeDays({ from: days.reduce(earlierDay), to: days.reduce(laterDay) });
  const { fresh, missing } = compared(lines, statementLines.find(db, { accountId, day: period }));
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

  const warnings: string[] = [];
  const opposite = oppositesIn(fresh, missing);
  if (opposite > 0) {
    const doubtful = countLabel(opposite, 'linha nova parece', 'linhas novas parecem');
    warnings.push(
      `${doubtful} repetir o que já foi importado, com o sinal contrário. Se for isso, exclua as duas importações e envie só o arquivo certo.`,
    );
  }
  if (unread > 0) {
    const lost = countLabel(unread, 'linha não pôde ser lida', 'linhas não puderam ser lidas');
    warnings.push(`${lost}. Confira no extrato do banco.`);
  }
  // Some banks write expenses without a minus, and nothing else tells them from income.
  const mayHideExpenses =
    lines.length >= 5 || statement.mentionsDebits || lines.some(isLikeExpense);
  if (lines.every(({ amountCents }) => amountCents > 0) && mayHideExpenses) {
    warnings.push(
      'O arquivo não mostra nenhuma saída de dinheiro. Se houve alguma, exporte do banco em OFX.',
    );
  }
  return {
    imported: fresh.length,
    duplicates: lines.length - fresh.length,
    bank: { balanceCents, balanceDate },
    warnings,
  };
}

const isLikeExpense = ({ description }: BankLine) =>
  /\b(pag[ao]|pagamento|enviad|debito|boleto|compra|saque|tarifa)/.test(
    normalizeSearch(description),
  );

/**
 * Each line that is known stands for one of the file, so that equal ones of the same day all count. What a line
 * says goes before its number, since some banks number their lines anew for every file. And the same bank words its
 * lines in one way for OFX, which numbers them, and in another for CSV. `missing` are known lines that the file lacks.
 */
function compared(lines: readonly BankLine[], known: readonly StoredStatementLine[]) {
  const byNumber = ({ bankId, day, amountCents }: BankLine) =>
    bankId ? [bankId, day, amountCents].join(' ') : '';
  const byWords = ({ day, amountCents, description }: BankLine) =>
    [day, amountCents, normalizeSearch(description)].join(' ');
  const byKind = (isNumbered: boolean) => (line: BankLine) =>
    [line.day, line.amountCents, (line.bankId !== null) === isNumbered].join(' ');

  let [left, waiting] = [lines, known];
  for (const [keyOf, keyOfKnown] of [
    [byWords, byWords],
    [byNumber, byNumber],
    [byKind(true), byKind(false)],
  ] as const) {
    const found = groupedBy(waiting, keyOfKnown);
    const taken = new Set<StoredStatementLine>();
    left = left.filter((line) => {
      const key = keyOf(line);
      const match = key === '' ? undefined : found.get(key)?.shift();
      if (match) taken.add(match);
      return !match;
    });
    waiting = waiting.filter((each) => !taken.has(each));
  }
  return { fresh: left, missing: waiting };
}

/** Counts the new lines that may be known ones: not every file of a bank tells what went out. */
function oppositesIn(fresh: readonly BankLine[], missing: readonly BankLine[]): number {
  const keyOf = ({ day }: BankLine, cents: number) => `${day} ${cents}`;
  const left = groupedBy(missing, (line) => keyOf(line, line.amountCents));
  return fresh.filter((line) => left.get(keyOf(line, -line.amountCents))?.shift()).length;
}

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
import { withExclusiveEnd } from '../../server/lists.ts';
import { refuse } from '../../server/refusal.ts';
import type { ApiContext } from '../../server/serverContext.ts';
import { requireAccountFromUrl } from '../accounts.ts';
import type { BankLine } from './directions.ts';
import { type BankStatement, readStatement } from './readStatement.ts';
import { maxBankTextLength } from './StatementFile.ts';
import { type StoredStatementLine, statementLines, statements } from './statements.ts';

interface UploadedStatement {
  fileName: string;
  statement: BankStatement;
}

/** Reads an uploaded statement. The app sends a form, other programs may send JSON. */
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

/** Saves those lines of an uploaded statement that the account doesn't have yet. */
export function importStatement(call: Call<UploadedStatement>): StatementUploadResult {
  const { statement } = call.body;
  const { lines, balanceCents, balanceDate } = statement;
  const { id: accountId } = requireAccountFromUrl(call);

  const days = lines.map(({ day }) => day);
  const period = withExclusiveEnd({ from: days.reduce(earlierDay), to: days.reduce(laterDay) });
  const savedLines = statementLines.find(call.db, { accountId, day: period });
  const { newLines, savedOnlyLines } = compareLines(lines, savedLines);
  if (newLines.length > 0) saveStatement(call, accountId, newLines);
  return {
    imported: newLines.length,
    duplicates: lines.length - newLines.length,
    bank: { balanceCents, balanceDate },
    warnings: warningsOf(statement, countOppositeLines(newLines, savedOnlyLines)),
  };
}

function saveStatement(
  { db, storeId: companyId, body }: Call<UploadedStatement>,
  accountId: string,
  newLines: readonly BankLine[],
) {
  const { fileName, statement } = body;
  const { periodStart, periodEnd } = statement;
  const statementId = randomUUID();
  const createdAt = new Date().toISOString();
  statements.put(db, {
    id: statementId,
    companyId,
    accountId,
    fileName,
    periodStart,
    periodEnd,
    createdAt,
  });
  for (const line of newLines) {
    statementLines.put(db, {
      ...line,
      id: randomUUID(),
      companyId,
      accountId,
      statementId,
      status: 'pending',
      entryId: null,
      receiptId: null,
      before: null,
    });
  }
}

/**
 * Returns warnings for the user about an uploaded statement. `oppositeCount`: number of new lines that may repeat saved
 * ones with the opposite sign.
 */
function warningsOf(statement: BankStatement, oppositeCount: number): string[] {
  const warnings: string[] = [];
  if (oppositeCount > 0) {
    const newLines = countLabel(oppositeCount, 'linha nova parece', 'linhas novas parecem');
    warnings.push(
      `${newLines} repetir o que já foi importado, mas com entrada e saída trocadas. Se for isso, exclua as duas importações e envie só o arquivo certo.`,
    );
  }
  const { unread } = statement;
  if (unread > 0) {
    const unreadLines = countLabel(
      unread,
      'linha não pôde ser lida',
      'linhas não puderam ser lidas',
    );
    warnings.push(`${unreadLines}. Confira no extrato do banco.`);
  }
  if (mayHideExpenses(statement)) {
    warnings.push(
      'O arquivo não mostra nenhuma saída de dinheiro. Se houve alguma, exporte do banco em OFX.',
    );
  }
  return warnings;
}

/** Tells whether all amounts are positive though some may be expenses: some banks write expenses without a minus. */
function mayHideExpenses({ lines, mentionsDebits }: BankStatement): boolean {
  const hasOnlyIncome = lines.every(({ amountCents }) => amountCents > 0);
  return (
    hasOnlyIncome && (mentionsDebits === true || lines.length >= 5 || lines.some(isLikeExpense))
  );
}

const isLikeExpense = ({ description }: BankLine) =>
  /\b(pag[ao]|pagamento|enviad|debito|boleto|compra|saque|tarifa)/.test(
    normalizeSearch(description),
  );

/**
 * Pairs the lines of a file with saved lines. Each saved line is used once, so that two equal payments of one day are
 * both imported. Returns the lines without a partner: `newLines` are only in the file, `savedOnlyLines` aren't in the
 * file.
 */
function compareLines(fileLines: readonly BankLine[], savedLines: readonly StoredStatementLine[]) {
  let newLines = fileLines;
  let savedOnlyLines = savedLines;
  for (const { fileKeyOf, savedKeyOf } of comparisons) {
    const savedByKey = groupedBy(savedOnlyLines, savedKeyOf);
    const pairedLines = new Set<StoredStatementLine>();
    newLines = newLines.filter((line) => {
      const key = fileKeyOf(line);
      const savedLine = key === null ? undefined : savedByKey.get(key)?.shift();
      if (savedLine) pairedLines.add(savedLine);
      return !savedLine;
    });
    savedOnlyLines = savedOnlyLines.filter((line) => !pairedLines.has(line));
  }
  return { newLines, savedOnlyLines };
}

/**
 * Function that returns a key by which lines are compared: two lines with the same key are the same line. Null: the
 * line can't be compared by this key.
 */
type LineKey = (line: BankLine) => string | null;

const descriptionKey: LineKey = ({ day, amountCents, description }) =>
  // Older versions have saved descriptions of any length.
  [day, amountCents, normalizeSearch(description.slice(0, maxBankTextLength))].join(' ');

const bankIdKey: LineKey = ({ day, amountCents, bankId }) =>
  bankId ? [day, amountCents, bankId].join(' ') : null;

const formatKey: LineKey = ({ day, amountCents, bankId }) =>
  [day, amountCents, bankId === null ? 'CSV' : 'OFX'].join(' ');

const otherFormatKey: LineKey = ({ day, amountCents, bankId }) =>
  [day, amountCents, bankId === null ? 'OFX' : 'CSV'].join(' ');

/** Ways to find a line of the file among the saved ones, the most reliable first. */
const comparisons: readonly { fileKeyOf: LineKey; savedKeyOf: LineKey }[] = [
  // Descriptions come before the bank's ids, since some banks number their lines anew in every file.
  { fileKeyOf: descriptionKey, savedKeyOf: descriptionKey },
  { fileKeyOf: bankIdKey, savedKeyOf: bankIdKey },
  // A bank may describe the same line differently in its OFX files, which have ids, and in its CSV files, without ids.
  { fileKeyOf: formatKey, savedKeyOf: otherFormatKey },
];

/**
 * Counts new lines that are equal to a saved line except for the sign. They may be the same payment, because a bank may
 * mark expenses in one file and not in another.
 */
function countOppositeLines(
  newLines: readonly BankLine[],
  savedOnlyLines: readonly BankLine[],
): number {
  const keyOf = ({ day }: BankLine, amountCents: number) => `${day} ${amountCents}`;
  const savedByKey = groupedBy(savedOnlyLines, (line) => keyOf(line, line.amountCents));
  const oppositeLines = newLines.filter((line) => {
    const oppositeKey = keyOf(line, -line.amountCents);
    return savedByKey.get(oppositeKey)?.shift() !== undefined;
  });
  return oppositeLines.length;
}

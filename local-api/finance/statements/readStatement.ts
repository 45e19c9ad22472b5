import { check, earlierDay, laterDay, maxUploadBytes, signedCentsField } from '@torvi/contracts';
import { decodedText } from '../../server/decodedText.ts';
import { Refusal, refuse } from '../../server/refusal.ts';
import { type BankLine, withSigns } from './directions.ts';
import { readCsv } from './readCsv.ts';
import { readOfx } from './readOfx.ts';
import type { StatementFile } from './StatementFile.ts';

/** Content of a bank statement file, with negative amounts for expenses. */
export interface BankStatement extends Omit<StatementFile, 'lines'> {
  lines: BankLine[];
}

/**
 * Maximum number of lines. More would block the server for other users. OFX files of the maximum size don't have more.
 */
const mostLines = 15_000;
/**
 * Maximum number of column separators. It is high, because reports on card sales have many columns and amounts contain
 * commas.
 */
const mostSeparators = 30 * mostLines;

export function readStatement(file: Uint8Array, invertSigns = false): BankStatement {
  if (file.length > maxUploadBytes) {
    const message = 'Arquivo muito grande (máximo 2 MB). Exporte um período menor.';
    throw new Refusal(413, 'TOO_LARGE', message);
  }
  const text = decodedText(file);
  if (text.trim() === '') throw refuse.unprocessable('O arquivo está vazio. Exporte de novo.');
  const isOfx = /<OFX>/i.test(text);
  const countOf = (piece: RegExp) => text.match(piece)?.length ?? 0;
  const lineCount = countOf(isOfx ? /<STMTTRN>/gi : /\r\n?|\n/g);
  if (lineCount > mostLines || countOf(/[;\t,|]/g) > mostSeparators) {
    throw refuse.unprocessable('O extrato é longo demais. Exporte um período menor.');
  }
  const statement = isOfx ? readOfx(text) : readCsv(text);
  if (!statement || text.includes('\0')) {
    throw refuse.unprocessable('Isto não parece um extrato. Exporte do banco em OFX ou CSV.');
  }
  const isMoney = (cents: number | null) => check(signedCentsField, cents).ok;
  const readable = statement.lines.filter(({ amountCents }) => isMoney(amountCents));
  const unread = statement.unread + statement.lines.length - readable.length;
  const balanceCents = isMoney(statement.balanceCents) ? statement.balanceCents : null;
  // Lines without an amount are only notes of the bank, such as the terms of a contract.
  const lines = readable.filter(({ amountCents }) => amountCents !== 0);
  if (lines.length === 0) {
    throw refuse.unprocessable(
      unread > 0
        ? 'Não conseguimos ler as linhas deste extrato. Exporte de novo, em OFX ou CSV.'
        : 'O extrato não tem nenhuma movimentação. Exporte outro período.',
    );
  }
  const days = lines.map(({ day }) => day);
  return {
    ...statement,
    unread,
    lines: withSigns(lines, invertSigns),
    periodStart: statement.periodStart ?? days.reduce(earlierDay),
    periodEnd: statement.periodEnd ?? days.reduce(laterDay),
    balanceCents: balanceCents && (invertSigns ? -balanceCents : balanceCents),
  };
}

import { normalizeSearch } from '@torvi/contracts';
import { refuse } from '../../server/refusal.ts';
import { centsOf, dayReaderFor } from './csvCells.ts';
import { type Columns, directionReader, guessedColumns, namedColumns } from './csvColumns.ts';
import { inferDirections, latest, type Row } from './inferDirections.ts';
import { isBalance } from './isBalance.ts';
import { isToCome } from './isToCome.ts';
import { maxBankTextLength, type StatementFile } from './StatementFile.ts';

/** Reads a CSV file. Undefined: it contains no table of movements. */
export function readCsv(text: string): StatementFile | undefined {
  for (const separator of [';', '\t', ',', '|']) {
    const rows = withoutFuture(rowsOf(text, separator));
    const place = rows.findIndex((row) => namedColumns(row) !== undefined);
    const heading = rows[place] ?? [];
    const columns = namedColumns(heading) ?? guessedColumns(rows);
    if (!columns) continue;
    const table = rows.slice(place + 1);
    if (separator === ',') demandWholeAmounts(heading, table, columns);
    return statementOf(heading, table, columns);
  }
  return undefined;
}

function statementOf(
  heading: readonly string[],
  table: readonly string[][],
  columns: Columns,
): StatementFile {
  const happened = table.filter((cells) => !hasNotHappened(cells[columns.state]));
  const readDay = dayReaderFor(happened.map((cells) => cells[columns.day]));
  const written = happened
    .map((cells) => {
      const texts = columns.texts.map((place) => cells[place]?.trim() ?? '').filter(Boolean);
      return {
        cells,
        tellsBalance: texts.length > 0 ? isBalance(texts.join(' ')) : cells.some(isBalance),
        day: readDay(cells[columns.day]),
        amountCents: amountOf(cells, columns),
        balanceCents: centsOf(cells[columns.balance]),
        description: [...new Set(texts)].join(' · ').slice(0, maxBankTextLength),
      };
    })
    .filter(({ day }) => !day || !isToCome(day));
  const movements = written.filter(
    ({ day, amountCents, tellsBalance }) => day && amountCents && !tellsBalance,
  );
  const directionOf = directionReader(
    heading,
    movements.map(({ cells }) => cells),
    columns,
  );

  const rows: Row[] = [];
  let unread = 0;
  for (const { cells, tellsBalance, day, amountCents, balanceCents, description } of written) {
    const about = { description, bankId: null };
    if (tellsBalance) {
      const stated = balanceCents ?? (isOtherMoney(description) ? null : amountCents);
      if (day) rows.push({ ...about, day, amountCents: 0, balanceCents: stated });
    } else if (day && amountCents !== null) {
      const direction = directionOf(cells);
      rows.push({ ...about, day, amountCents, direction, balanceCents });
    } else if (day ? balanceCents === null : amountCents !== null && !isTotal(cells, columns)) {
      unread += 1;
    }
  }
  const lines = inferDirections(rows);
  const last = latest(lines.filter((row) => row.balanceCents !== null));
  return {
    lines: lines.map(({ balanceCents, ...line }) => line),
    unread: unread + rows.length - lines.length,
    mentionsDebits: movements.some(({ cells }) =>
      cells.some((cell) => /\bdeb/.test(normalizeSearch(cell))),
    ),
    periodStart: null,
    periodEnd: null,
    balanceCents: last?.balanceCents ?? null,
    balanceDate: last?.day ?? null,
  };
}

function rowsOf(text: string, separator: string): string[][] {
  const rows: string[][] = [[]];
  const quoted = '"([^"]*(?:""[^"]*)*)"';
  const cells = new RegExp(
    `(?:${quoted}|([^${separator}\\r\\n]*))([${separator}]|\\r?\\n|\\r|$)`,
    'g',
  );
  for (const [, inQuotes, plain = '', end] of text.matchAll(cells)) {
    rows.at(-1)?.push(inQuotes?.replaceAll('""', '"') ?? plain);
    if (end !== separator) rows.push([]);
  }
  return rows;
}

/** Removes planned movements. Some banks list them in a section with a title such as "Lançamentos futuros". */
function withoutFuture(rows: readonly string[][]): string[][] {
  let isFuture = false;
  return rows.filter((cells) => {
    const [title = '', ...others] = cells.map(normalizeSearch).filter(Boolean);
    // Only a row with a single text can be the title of a section.
    if (others.length > 0) return !isFuture;
    // The whole title has to match, since "Futura Tecidos" is the name of a company.
    const isToCome = /^([a-z]+ )?(futur[ao]s|agendad[ao]s|agendamentos|previst[ao]s)$/.test(title);
    if (isToCome) isFuture = true;
    else if (/lancamento|moviment|extrato/.test(title)) isFuture = false;
    return !isFuture;
  });
}

const hasNotHappened = (state = '') =>
  /cancel|recus|negad|rejeit|falh|agend|pendent|futur/.test(normalizeSearch(state));

/**
 * Refuses a file with commas both in the amounts and between the columns. There, -129,90 becomes two cells, -129 and
 * 90, and the row gets longer than the heading.
 */
function demandWholeAmounts(
  heading: readonly string[],
  rows: readonly string[][],
  { amount }: Columns,
) {
  const longer = rows.filter((cells) => heading.length > 0 && cells.length > heading.length);
  const isCut = (cells: readonly string[]) =>
    /^\D*\d+(\.\d{3})*$/.test(cells[amount]?.trim() ?? '') &&
    /^\d\d$/.test(cells[amount + 1] ?? '');
  if (longer.length === 0 || !longer.every(isCut)) return;
  throw refuse.unprocessable(
    'O arquivo usa vírgula nos valores e também para separar as colunas. Exporte do banco em OFX.',
  );
}

function amountOf(cells: readonly string[], columns: Columns): number | null {
  if (columns.amount >= 0) return centsOf(cells[columns.amount]);
  const [credit, debit] = [centsOf(cells[columns.credit]), centsOf(cells[columns.debit])];
  if (credit === null && debit === null) return null;
  return Math.abs(credit ?? 0) - Math.abs(debit ?? 0);
}

/** Tells whether a row without a date is a total. Otherwise it is a movement whose date couldn't be read. */
function isTotal(cells: readonly string[], columns: Columns): boolean {
  const day = cells[columns.day]?.trim() ?? '';
  const words = normalizeSearch(cells.join(' '));
  const mayBeDay = day === '' ? /[a-z]{3}/.test(words) : /\d/.test(day) && centsOf(day) === null;
  return !mayBeDay || /\b(sub)?tota(l|is)\b|saldo/.test(words);
}

/** Tells whether a balance isn't the money in the account, but for example a credit limit or investments. */
const isOtherMoney = (description: string) =>
  /bloquead|limite|aplica|invest/.test(normalizeSearch(description));

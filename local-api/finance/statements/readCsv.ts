import { isDayKey, normalizeSearch } from '@torvi/contracts';
import { isBalance } from './isBalance.ts';
import type { BankLine, BankStatement } from './readStatement.ts';

/** Where a table has what. Banks name their columns as they like, or not at all. */
interface Columns {
  day: number;
  texts: number[];
  amount: number;
  credit: number;
  debit: number;
  /** Says "D" or "C" beside an amount without a sign. */
  mark: number;
  balance: number;
}

interface Row extends BankLine {
  balanceCents: number | null;
}

/** Undefined when it is no table of movements. */
export function readCsv(text: string): BankStatement | undefined {
  for (const separator of [';', '\t', ',']) {
    const rows = rowsOf(text, separator);
    const heading = rows.findIndex((row) => namedColumns(row) !== undefined);
    const columns = namedColumns(rows[heading] ?? []) ?? guessedColumns(rows);
    if (columns) return statementOf(rows.slice(heading + 1), columns);
  }
  return undefined;
}

function statementOf(rows: readonly string[][], columns: Columns): BankStatement {
  const lines: Row[] = [];
  const balances: Row[] = [];
  let unread = 0;
  const monthFirst = isMonthFirst(rows.map((cells) => cells[columns.day]));
  for (const cells of rows) {
    const written = writtenDay(cells[columns.day], monthFirst);
    // Titles and totals stand between the movements.
    if (written === undefined) continue;
    const day = isDayKey(written) && written;
    const texts = columns.texts.map((place) => cells[place]?.trim() ?? '').filter(Boolean);
    const description = [...new Set(texts)].join(' · ');
    const amountCents = amountOf(cells, columns);
    const balanceCents = centsOf(cells[columns.balance]);
    if (isBalance(description)) {
      const stated = balanceCents ?? (isOtherMoney(description) ? null : amountCents);
      const row = { amountCents: 0, description, bankId: null, balanceCents: stated };
      if (day) balances.push({ ...row, day });
    } else if (day && amountCents !== null) {
      const line = { day, amountCents, description, bankId: null, balanceCents };
      lines.push(line);
      balances.push(line);
    } else if (amountCents !== null || balanceCents === null) unread += 1;
  }
  const last = latest(balances.filter((row) => row.balanceCents !== null));
  return {
    lines: lines.map(({ balanceCents, ...line }) => line),
    unread,
    periodStart: null,
    periodEnd: null,
    balanceCents: last?.balanceCents ?? null,
    balanceDate: last?.day ?? null,
  };
}

/** Some banks begin with the newest line. Within one day only the balances tell. */
function latest(rows: readonly Row[]): Row | undefined {
  const [first, second] = rows;
  const last = rows.at(-1);
  if (!first || !second || !last) return first;
  if (first.day !== last.day) return first.day > last.day ? first : last;
  const isRising = (first.balanceCents ?? 0) + second.amountCents === second.balanceCents;
  return isRising ? last : first;
}

function rowsOf(text: string, separator: string): string[][] {
  const rows: string[][] = [[]];
  const quoted = '"([^"]*(?:""[^"]*)*)"';
  const cells = new RegExp(
    `(?:${quoted}|([^${separator}\\r\\n]*))(${separator}|\\r?\\n|\\r|$)`,
    'g',
  );
  for (const [, inQuotes, plain = '', end] of text.matchAll(cells)) {
    rows.at(-1)?.push(inQuotes?.replaceAll('""', '"') ?? plain);
    if (end !== separator) rows.push([]);
  }
  return rows;
}

const names = {
  mark: /^(d ?\/ ?c|c ?\/ ?d|dc|deb\w*\W+cre\w*|cre\w*\W+deb\w*|natureza|sinal|tipo)$/,
  balance: /saldo|balance/,
  day: /^(data|date|dt)\b/,
  credit: /credito|entrada/,
  debit: /debito|saida/,
  amount: /valor|amount|quantia/,
  text: /historico|descricao|description|lancamento|title|titulo|memo|detalhe|estabelecimento|favorecido/,
};
type Meaning = keyof typeof names;
const meanings = Object.keys(names) as Meaning[];

function namedColumns(heading: readonly string[]): Columns | undefined {
  const found = heading.map((cell) => {
    const name = normalizeSearch(cell).replaceAll('_', ' ');
    return meanings.find((meaning) => names[meaning].test(name));
  });
  const placeOf = (meaning: Meaning) => found.indexOf(meaning);
  const columns = {
    day: placeOf('day'),
    amount: placeOf('amount'),
    credit: placeOf('credit'),
    debit: placeOf('debit'),
    mark: placeOf('mark'),
    balance: placeOf('balance'),
    texts: found.flatMap((meaning, place) => (meaning === 'text' ? [place] : [])),
  };
  const hasAmount = columns.amount >= 0 || (columns.credit >= 0 && columns.debit >= 0);
  return columns.day >= 0 && hasAmount ? columns : undefined;
}

/** Without a heading, the first row with a day and an amount shows what stands where. */
function guessedColumns(rows: readonly string[][]): Columns | undefined {
  for (const row of rows) {
    const day = row.findIndex((cell) =>
      [false, true].some((monthFirst) => isDayKey(writtenDay(cell, monthFirst))),
    );
    const [amount, balance = -1] = row.flatMap((cell, place) =>
      place !== day && /[.,]\d\d\D*$/.test(cell) && centsOf(cell) !== null ? [place] : [],
    );
    if (day < 0 || amount === undefined) continue;
    const texts = row.flatMap((cell, place) =>
      place !== day && /\p{L}{2}/u.test(cell) ? [place] : [],
    );
    return { day, amount, balance, texts, credit: -1, debit: -1, mark: -1 };
  }
  return undefined;
}

function amountOf(cells: readonly string[], columns: Columns): number | null {
  const amount = centsOf(cells[columns.amount]);
  if (columns.amount >= 0) {
    const mark = normalizeSearch(cells[columns.mark] ?? '');
    if (amount === null) return null;
    if (/^(d|debito|saida|-)$/.test(mark)) return -Math.abs(amount);
    return /^(c|credito|entrada|\+)$/.test(mark) ? Math.abs(amount) : amount;
  }
  const [credit, debit] = [centsOf(cells[columns.credit]), centsOf(cells[columns.debit])];
  if (credit === null && debit === null) return null;
  return Math.abs(credit ?? 0) - Math.abs(debit ?? 0);
}

/** "R$ 1.234,56", "1234.56", "-12,00", "12,00-", "(12,00)" and "12,00 D". */
function centsOf(cell = ''): number | null {
  const typed = cell.replace(/R\$|\s/g, '').replace('−', '-');
  const [, before, digits = '', after] = /^([-+(]?)(\d[\d.,]*)([-+)DC]?)$/i.exec(typed) ?? [];
  if (digits === '') return null;
  const [, whole = '', decimals = ''] = /^(.*?)(?:[.,](\d{1,2}))?$/.exec(digits) ?? [];
  const cents = Number(whole.replace(/\D/g, '') + decimals.padEnd(2, '0'));
  const isOut = before === '-' || before === '(' || /^[-D]$/i.test(after ?? '');
  return isOut ? -cents + 0 : cents;
}

/** What is written as a date, in our order. The calendar may lack such a day. */
function writtenDay(cell = '', monthFirst = false): string | undefined {
  const text = cell.trim();
  const [, first, second, year = ''] =
    /^(\d\d)[/.-](\d\d)[/.-](\d{4})\b/.exec(text) ?? /^(\d\d)\/(\d\d)\/(\d\d)$/.exec(text) ?? [];
  if (year) {
    const [day, month] = monthFirst ? [second, first] : [first, second];
    return `${year.padStart(4, '20')}-${month}-${day}`;
  }
  const parts = /^(\d{4})[/-]?(\d\d)[/-]?(\d\d)\b/.exec(text);
  return parts?.slice(1).join('-');
}

/** Programs from abroad write 03/31/2026. One such day tells how the others are meant. */
function isMonthFirst(dates: readonly (string | undefined)[]): boolean {
  const fits = (date: string | undefined, monthFirst: boolean) =>
    isDayKey(writtenDay(date, monthFirst));
  const fitsOnly = (monthFirst: boolean) =>
    dates.some((date) => fits(date, monthFirst) && !fits(date, !monthFirst));
  return fitsOnly(true) && !fitsOnly(false);
}

/** Balances that say nothing of what the account itself holds. */
const isOtherMoney = (description: string) =>
  /bloquead|limite|aplica|invest/.test(normalizeSearch(description));

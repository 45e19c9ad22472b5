import { type DayKey, isDayKey, MONTH_NAMES, normalizeSearch } from '@torvi/contracts';

/**
 * Reads an amount such as "R$ 1.234,56" or "1234.56". Expenses become negative: "-12,00", "12,00-", "(12,00)", "12,00
 * D" and "12,00 (-)". Null: the cell has no amount.
 */
export function centsOf(cell = ''): number | null {
  const typed = cell
    .replace(/R\$|BRL|\s/g, '')
    .replace(/[−–]/, '-')
    .replace(/\((\D)\)$/, '$1');
  const [, before, digits = '', after] = /^([-+(]?)(\d[\d.,]*)([-+)DC]|DB|CR)?$/i.exec(typed) ?? [];
  if (digits === '') return null;
  const [, whole = '', decimals = ''] = /^(.*?)(?:[.,](\d{1,2}))?$/.exec(digits) ?? [];
  const cents = Number(whole.replace(/\D/g, '') + decimals.padEnd(2, '0'));
  const isOut = before === '-' || before === '(' || /^(-|DB?)$/i.test(after ?? '');
  return isOut ? -cents + 0 : cents;
}

/** Function that reads a date. Undefined: the cell has no valid date. */
export type ReadDay = (cell: string | undefined) => DayKey | undefined;

const dayReader =
  (monthFirst: boolean): ReadDay =>
  (cell) => {
    const day = writtenDay(cell, monthFirst);
    return isDayKey(day) ? day : undefined;
  };

const dayFirst = dayReader(false);
const monthFirst = dayReader(true);

export const isDay = (cell: string) => Boolean(dayFirst(cell) ?? monthFirst(cell));

/**
 * Returns the function that reads the dates of a column. If one date only makes sense with the month first, such as
 * 03/31/2026, all dates are read in this way.
 */
export function dayReaderFor(cells: readonly (string | undefined)[]): ReadDay {
  const isOnly = (one: ReadDay, other: ReadDay) => cells.some((cell) => one(cell) && !other(cell));
  return isOnly(monthFirst, dayFirst) && !isOnly(dayFirst, monthFirst) ? monthFirst : dayFirst;
}

const months = MONTH_NAMES.map((name) => normalizeSearch(name).slice(0, 3));

function writtenDay(cell = '', isMonthFirst: boolean): string | undefined {
  // Changes "terça-feira, 3 de novembro de 2026" and "03/nov/2026" to "3/11/2026".
  const text = normalizeSearch(cell)
    .replace(/^[a-z-]+,? (?=\d)/, '')
    .replace(/^(\d{1,2})(?: de |[ /.-])([a-z]{3})[a-z]*\.?(?: de |[ /.-])/, (_, day, month) =>
      [day, months.indexOf(month) + 1, ''].join('/'),
    );
  const parts =
    /^(\d{1,2})[/.-](\d{1,2})[/.-](\d{4})(?!\d)/.exec(text) ??
    /^(\d{1,2})\/(\d{1,2})\/(\d\d)(?!\d)/.exec(text) ??
    /^(\d\d)(\d\d)(20\d\d)(?!\d)/.exec(text);
  if (!parts) return /^(\d{4})[/-]?(\d\d)[/-]?(\d\d)(?!\d)/.exec(text)?.slice(1).join('-');
  const [, first = '', second = '', year = ''] = parts;
  const [day, month] = isMonthFirst ? [second, first] : [first, second];
  return [year.padStart(4, '20'), month.padStart(2, '0'), day.padStart(2, '0')].join('-');
}

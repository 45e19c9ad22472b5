import {
  addDays,
  type DayKey,
  normalizeSearch,
  type PagedList,
  startOfDayInZone,
} from '@torvi/contracts';

/**
 * Returns one page of a list and the total number of records. Only the records of this page are converted with `toRow`.
 */
export function paged<Found, Row>(
  found: readonly Found[],
  { page, pageSize }: { page: number; pageSize: number },
  toRow: (record: Found) => Row,
): PagedList<Row> {
  const items = found.slice((page - 1) * pageSize, page * pageSize).map((each) => toRow(each));
  return { items, page, pageSize, total: found.length };
}

/**
 * Returns a function that tells whether texts contain all typed words, in any order and regardless of accents and case.
 */
export function searchFor(typed = ''): (...texts: (string | null)[]) => boolean {
  const words = normalizeSearch(typed).split(' ');
  return (...texts) => {
    const text = normalizeSearch(texts.join(' '));
    return words.every((word) => text.includes(word));
  };
}

interface Days {
  from?: DayKey | undefined;
  to?: DayKey | undefined;
}

interface Span {
  from: DayKey | undefined;
  before: DayKey | undefined;
}

/** Converts a period that includes its last day into one that ends before the following day, as queries need it. */
export function withExclusiveEnd(days: Days & { to: DayKey }): Span & { before: DayKey };
export function withExclusiveEnd(days: Days): Span;
export function withExclusiveEnd({ from, to }: Days): Span {
  return { from, before: to && addDays(to, 1) };
}

/** Converts days into times: from the start of the first day to the end of the last, in the store's time zone. */
export function momentsOf(
  days: { from: DayKey; to: DayKey },
  timezone: string,
): { from: string; before: string };
export function momentsOf(days: Days, timezone: string): Partial<Span>;
export function momentsOf({ from, to }: Days, timezone: string): Partial<Span> {
  const startOf = (day: DayKey) => new Date(startOfDayInZone(day, timezone)).toISOString();
  return { from: from && startOf(from), before: to && startOf(addDays(to, 1)) };
}

const alphabet = new Intl.Collator('pt-BR');

export function byName(a: { name: string }, b: { name: string }): number {
  return alphabet.compare(a.name, b.name);
}

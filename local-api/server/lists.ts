import {
  addDays,
  type DayKey,
  normalizeSearch,
  type PagedList,
  startOfDayInZone,
} from '@torvi/contracts';

/** The page that was asked for. Only its records are made into rows. */
export function paged<Found, Row>(
  found: readonly Found[],
  { page, pageSize }: { page: number; pageSize: number },
  toRow: (record: Found) => Row,
): PagedList<Row> {
  const items = found.slice((page - 1) * pageSize, page * pageSize).map((each) => toRow(each));
  return { items, page, pageSize, total: found.length };
}

/** Finds records by what was typed: all its words, in any order, whatever their accents and case. */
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

/** A period as records are searched for it: it ends before the day after its last one. */
export function wholeDays(days: Days & { to: DayKey }): Span & { before: DayKey };
export function wholeDays(days: Days): Span;
export function wholeDays({ from, to }: Days): Span {
  return { from, before: to && addDays(to, 1) };
}

/** The moments of a period by the clock of the store. Both days are part of it. */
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

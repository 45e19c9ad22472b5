import {
  type DayKey,
  type EntryDateField,
  type FinanceEntry,
  groupedBy,
  localDayKey,
  signedCentsOf,
  sumOf,
} from '@torvi/contracts';

export interface EntryDay {
  day: DayKey;
  entries: FinanceEntry[];
  /** What came in less what went out, as far as it is loaded. */
  balanceCents: number;
}

/** The entries by the day that the period applies to, in the order in which they came. */
export function groupByDay(
  entries: readonly FinanceEntry[],
  dateField: EntryDateField,
  zone: string,
): EntryDay[] {
  const days = groupedBy(entries, (entry) => dayOf(entry, dateField, zone));
  return [...days].map(([day, ofDay]) => ({
    day,
    entries: ofDay,
    balanceCents: balanceOf(ofDay),
  }));
}

/** Canceled entries move no money. */
export const balanceOf = (
  entries: readonly Pick<FinanceEntry, 'type' | 'status' | 'amountCents'>[],
) => sumOf(entries, (entry) => (entry.status === 'canceled' ? 0 : signedCentsOf(entry)));

function dayOf(entry: FinanceEntry, dateField: EntryDateField, zone: string): DayKey {
  if (dateField === 'competence') return entry.effectiveCompetenceDate;
  if (dateField === 'paid' && entry.paidAt) return localDayKey(entry.paidAt, zone);
  return entry.dueDate;
}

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
  /** Income minus expenses of the day's loaded entries. */
  balanceCents: number;
}

/** Groups entries by the date to which the period filter applies. Their order is kept. */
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

/** Returns income minus expenses in cents. Canceled entries don't count. */
export const balanceOf = (
  entries: readonly Pick<FinanceEntry, 'type' | 'status' | 'amountCents'>[],
) => sumOf(entries, (entry) => (entry.status === 'canceled' ? 0 : signedCentsOf(entry)));

function dayOf(entry: FinanceEntry, dateField: EntryDateField, zone: string): DayKey {
  if (dateField === 'competence') return entry.effectiveCompetenceDate;
  if (dateField === 'paid' && entry.paidAt) return localDayKey(entry.paidAt, zone);
  return entry.dueDate;
}

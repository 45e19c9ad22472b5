import {
  addDays,
  type DayKey,
  daysBetween,
  earlierDay,
  isDayKey,
  laterDay,
  mondayOf,
  monthOf,
  monthRange,
  type RecurrenceFrequency,
  shiftMonth,
} from '@torvi/contracts';

export interface Schedule {
  frequency: RecurrenceFrequency;
  dayOfMonth: number | null;
  startDate: DayKey;
  endDate: DayKey | null;
}

/** One bill that a schedule asks for. */
interface Occurrence {
  /**
   * The month, or the week, for which it stands. Whatever day it falls on after a change, there is one bill
   * for it.
   */
  key: string;
  dueDate: DayKey;
}

export const monthsBetween: Readonly<Record<Exclude<RecurrenceFrequency, 'weekly'>, number>> = {
  monthly: 1,
  bimonthly: 2,
  quarterly: 3,
  semiannual: 6,
  yearly: 12,
};

/** The bills that fall due between two days, both included. */
export function occurrencesIn(schedule: Schedule, from: DayKey, to: DayKey): Occurrence[] {
  const { startDate, endDate } = schedule;
  const first = laterDay(from, startDate);
  const last = endDate ? earlierDay(endDate, to) : to;
  const found: Occurrence[] = [];
  for (const occurrence of occurrencesFrom(schedule, first)) {
    if (occurrence.dueDate > last) break;
    if (occurrence.dueDate >= first) found.push(occurrence);
  }
  return found;
}

/**
 * Occurrences for whose time there is no bill yet. A change of day or of frequency makes nobody pay a week or a
 * month twice.
 */
export function withoutBill(found: readonly Occurrence[], billed: readonly string[]) {
  return found.filter(({ key }) => !billed.some((other) => isSameTime(key, other)));
}

/** Each is a month, or a day that stands for its week. */
function isSameTime(key: string, other: string): boolean {
  if (key.length !== other.length) return key.startsWith(other) || other.startsWith(key);
  return key === other || (isDayKey(key) && mondayOf(key) === mondayOf(other));
}

/** What a schedule asks for in the week or the month of an occurrence. */
export function occurrenceFor(schedule: Schedule, key: string): Occurrence | undefined {
  const monday = isDayKey(key) && mondayOf(key);
  const { from, to } = monday ? { from: monday, to: addDays(monday, 6) } : monthRange(key);
  return occurrencesIn(schedule, from, to).find((other) => other.key.length === key.length);
}

/** Occurrences without end, beginning shortly before the day. */
function* occurrencesFrom(
  { frequency, dayOfMonth, startDate }: Schedule,
  day: DayKey,
): Generator<Occurrence, never> {
  if (frequency === 'weekly') {
    for (let week = Math.max(0, Math.floor(daysBetween(startDate, day) / 7)); ; week += 1) {
      const dueDate = addDays(startDate, week * 7);
      yield { key: dueDate, dueDate };
    }
  }
  const step = monthsBetween[frequency];
  const dueDay = dayOfMonth ?? Number(startDate.slice(8));
  // Whoever begins on the 20th with what is due on the 5th pays next month for the first time.
  const startMonth = monthOf(startDate);
  const isLater = dayIn(startMonth, dueDay) < startDate;
  const firstMonth = isLater ? shiftMonth(startMonth, 1) : startMonth;
  const monthsPassed = Math.max(0, Math.floor(daysBetween(startDate, day) / 31) - 1);
  for (let month = monthsPassed - (monthsPassed % step); ; month += step) {
    const key = shiftMonth(firstMonth, month);
    yield { key, dueDate: dayIn(key, dueDay) };
  }
}

/** The 31st is the last day of shorter months. */
function dayIn(month: string, day: number): DayKey {
  const lastDay = monthRange(month).to;
  const asked = `${month}-${String(day).padStart(2, '0')}`;
  return earlierDay(asked, lastDay);
}

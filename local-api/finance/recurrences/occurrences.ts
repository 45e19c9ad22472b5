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

/** Planned bill of a schedule. */
interface Occurrence {
  /**
   * Month that the bill is for, such as "2026-03", or the due day of a weekly bill. Each month or week has only one
   * bill, even if its due day changes.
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

/** Returns the planned bills that are due in a period, including its first and last day. */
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
 * Returns the planned bills whose month or week has no bill yet. So a new due day or frequency never creates a second
 * bill for the same month or week.
 */
export function withoutBill(found: readonly Occurrence[], billed: readonly string[]) {
  return found.filter(({ key }) => !billed.some((other) => isSameTime(key, other)));
}

/** Tells whether two keys stand for the same month or week. A day matches its month: "2026-03-15" and "2026-03". */
function isSameTime(key: string, other: string): boolean {
  if (key.length !== other.length) return key.startsWith(other) || other.startsWith(key);
  return key === other || (isDayKey(key) && mondayOf(key) === mondayOf(other));
}

/** Returns the planned bill for the same month or week as `key`. Undefined: the schedule has none. */
export function occurrenceFor(schedule: Schedule, key: string): Occurrence | undefined {
  const monday = isDayKey(key) && mondayOf(key);
  const { from, to } = monday ? { from: monday, to: addDays(monday, 6) } : monthRange(key);
  return occurrencesIn(schedule, from, to).find((other) => other.key.length === key.length);
}

/** Yields one planned bill after another, without end. Starts shortly before `day`. */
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
  // If the due day has already passed in the first month, the first bill is due a month later.
  const startMonth = monthOf(startDate);
  const isLater = dayIn(startMonth, dueDay) < startDate;
  const firstMonth = isLater ? shiftMonth(startMonth, 1) : startMonth;
  const monthsPassed = Math.max(0, Math.floor(daysBetween(startDate, day) / 31) - 1);
  for (let month = monthsPassed - (monthsPassed % step); ; month += step) {
    const key = shiftMonth(firstMonth, month);
    yield { key, dueDate: dayIn(key, dueDay) };
  }
}

/** Returns a day of a month. In shorter months, the 31st becomes the last day. */
function dayIn(month: string, day: number): DayKey {
  const lastDay = monthRange(month).to;
  const asked = `${month}-${String(day).padStart(2, '0')}`;
  return earlierDay(asked, lastDay);
}

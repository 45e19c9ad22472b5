import { placeholderBirthYear } from '@torvi/contracts';

/** Values of the three birthday fields. Empty strings: not chosen yet. */
export interface TypedBirthday {
  day: string;
  month: string;
  year: string;
}

export function readBirthday(value: string | null): TypedBirthday {
  const [year = 0, month = 0, day = 0] = (value ?? '').split('-').map(Number);
  if (!value) return { day: '', month: '', year: '' };
  return {
    day: String(day),
    month: String(month),
    year: year > placeholderBirthYear ? String(year) : '',
  };
}

const isWholeYear = (year: string) => year.length === 4;

/** Leap year that applies while no year is typed, so that 29 February can be selected. */
const anyLeapYear = 2000;

export function daysInMonth({ month, year }: Pick<TypedBirthday, 'month' | 'year'>): number {
  if (!month) return 31;
  const ofYear = isWholeYear(year) ? Number(year) : anyLeapYear;
  return new Date(Date.UTC(ofYear, Number(month), 0)).getUTCDate();
}

/** Replaces a day that the chosen month doesn't have by the month's last day. */
export function withValidDay(typed: TypedBirthday): TypedBirthday {
  const last = daysInMonth(typed);
  return typed.day && typed.month && Number(typed.day) > last
    ? { ...typed, day: String(last) }
    : typed;
}

/** Returns the birthday as YYYY-MM-DD. Null: day or month is missing. Undefined: the year is still being typed. */
export function birthdayOf({ day, month, year }: TypedBirthday): string | null | undefined {
  if (!day || !month) return null;
  if (year !== '' && !isWholeYear(year)) return undefined;
  return `${year || placeholderBirthYear}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
}

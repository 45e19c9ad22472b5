import type { BusinessHoursInterval } from '@torvi/contracts';
import { WEEKDAY_DISPLAY_ORDER } from '../../shared/businessHours.ts';

type Hours = readonly BusinessHoursInterval[];

export const hoursOn = (hours: Hours, weekday: number) =>
  hours.filter((interval) => interval.weekday === weekday);

export const openDays = (hours: Hours) =>
  WEEKDAY_DISPLAY_ORDER.filter((weekday) => hoursOn(hours, weekday).length > 0);

/** Copies the hours of the first open day to the given weekdays, in place of their own hours. */
function withFirstDayOn(hours: Hours, weekdays: readonly number[]): BusinessHoursInterval[] {
  const [first] = openDays(hours);
  const model = hours.filter(({ weekday }) => weekday === first);
  return [
    ...hours.filter(({ weekday }) => !weekdays.includes(weekday)),
    ...weekdays.flatMap((weekday) => model.map((interval) => ({ ...interval, weekday }))),
  ];
}

/** Opens or closes a weekday. A day that opens gets the hours of the first open day. */
export const withDay = (hours: Hours, weekday: number, isOpen: boolean) =>
  isOpen
    ? withFirstDayOn(hours, [weekday])
    : hours.filter((interval) => interval.weekday !== weekday);

export const withSameHours = (hours: Hours) => withFirstDayOn(hours, openDays(hours));

import {
  addDays,
  type DayKey,
  formatDayMonthLong,
  groupedBy,
  localDayKey,
  type StockMovement,
  WEEKDAY_LONG,
  weekdayIndex,
} from '@torvi/contracts';

interface MovementDay<Movement> {
  day: DayKey;
  movements: Movement[];
}

/** By the store's own calendar. Days and movements keep the order in which they come. */
export function groupByDay<Movement extends Pick<StockMovement, 'createdAt'>>(
  movements: readonly Movement[],
  zone: string,
): MovementDay<Movement>[] {
  const days = groupedBy(movements, ({ createdAt }) => localDayKey(createdAt, zone));
  return [...days].map(([day, ofDay]) => ({ day, movements: ofDay }));
}

/** "Hoje", "Ontem", "quarta-feira, 12 de março", and the year where it is another one. */
export function movementDayLabel(day: DayKey, today: DayKey): string {
  if (day === today) return 'Hoje';
  if (day === addDays(today, -1)) return 'Ontem';
  const year = day.slice(0, 4);
  const date = `${WEEKDAY_LONG[weekdayIndex(day)]}, ${formatDayMonthLong(day)}`;
  return year === today.slice(0, 4) ? date : `${date} de ${year}`;
}

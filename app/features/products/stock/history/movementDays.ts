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

/** Groups stock movements by day in the store's time zone. Their order stays the same. */
export function groupByDay<Movement extends Pick<StockMovement, 'createdAt'>>(
  movements: readonly Movement[],
  zone: string,
): MovementDay<Movement>[] {
  const days = groupedBy(movements, ({ createdAt }) => localDayKey(createdAt, zone));
  return [...days].map(([day, ofDay]) => ({ day, movements: ofDay }));
}

/** Formats a day: "Hoje", "Ontem", "quarta-feira, 12 de março". The year is added if it isn't the current one. */
export function movementDayLabel(day: DayKey, today: DayKey): string {
  if (day === today) return 'Hoje';
  if (day === addDays(today, -1)) return 'Ontem';
  const year = day.slice(0, 4);
  const date = `${WEEKDAY_LONG[weekdayIndex(day)]}, ${formatDayMonthLong(day)}`;
  return year === today.slice(0, 4) ? date : `${date} de ${year}`;
}

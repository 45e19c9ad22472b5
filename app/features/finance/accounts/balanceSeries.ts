import { type AccountStatement, addDays, type DayKey } from '@torvi/contracts';

/** What an account held at the end of each day of a statement. Nothing when there is no line to draw. */
export function balanceSeries(
  { from, to, openingBalanceCents, movements }: AccountStatement,
  today: DayKey,
): number[] | null {
  if (movements.length === 0) return null;
  const movedOn = new Map<DayKey, number>();
  for (const { date, amountCents } of movements) {
    movedOn.set(date, (movedOn.get(date) ?? 0) + amountCents);
  }
  const series: number[] = [];
  let balance = openingBalanceCents;
  for (let day = from; day <= (to || today); day = addDays(day, 1)) {
    balance += movedOn.get(day) ?? 0;
    series.push(balance);
  }
  return series.length < 2 ? null : series;
}

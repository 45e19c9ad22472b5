import { type AccountStatement, addDays, type DayKey, laterDay } from '@torvi/contracts';
import { statementDays } from './statement/statementDays.ts';

/** What an account held at the end of each day of a statement. Nothing when there is no line to draw. */
export function balanceSeries(statement: AccountStatement, today: DayKey): number[] | null {
  const { account, from, to, openingBalanceCents } = statement;
  const balances = new Map(statementDays(statement).map((each) => [each.day, each.balanceCents]));
  if (balances.size === 0) return null;
  let balance = openingBalanceCents ?? account.openingBalanceCents;
  const firstDay = laterDay(from, account.openingDate ?? from);
  // A balance that begins today is a line as well.
  const series = firstDay > from ? [balance] : [];
  for (let day = firstDay; day <= (to || today); day = addDays(day, 1)) {
    balance = balances.get(day) ?? balance;
    series.push(balance);
  }
  return series.length < 2 ? null : series;
}

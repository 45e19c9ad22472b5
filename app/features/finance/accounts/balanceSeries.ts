import { type AccountStatement, addDays, type DayKey, laterDay } from '@torvi/contracts';
import { statementDays } from './statement/statementDays.ts';

/** Returns the account's balance at the end of each day, for a chart. Null: too few values for a line. */
export function balanceSeries(statement: AccountStatement, today: DayKey): number[] | null {
  const { account, from, to, openingBalanceCents } = statement;
  const balances = new Map(statementDays(statement).map((each) => [each.day, each.balanceCents]));
  if (balances.size === 0) return null;
  let balance = openingBalanceCents ?? account.openingBalanceCents;
  const firstDay = laterDay(from, account.openingDate ?? from);
  // Starts with the opening balance, so that an account opened today has two values and thus a line.
  const series = firstDay > from ? [balance] : [];
  for (let day = firstDay; day <= (to || today); day = addDays(day, 1)) {
    balance = balances.get(day) ?? balance;
    series.push(balance);
  }
  return series.length < 2 ? null : series;
}

import { type AccountStatement, addDays, type DayKey, laterDay } from '@torvi/contracts';
import { statementDays } from './statement/statementDays.ts';

/**
 * Returns the account's balance at the end of each day, for a line chart. Null: there are no movements, or fewer than
 * two values, which can't form a line.
 */
export function balanceSeries(statement: AccountStatement, today: DayKey): number[] | null {
  const { account, from, to, openingBalanceCents } = statement;
  const balances = new Map(statementDays(statement).map((each) => [each.day, each.balanceCents]));
  if (balances.size === 0) return null;
  let balance = openingBalanceCents ?? account.openingBalanceCents;
  const firstDay = laterDay(from, account.openingDate ?? from);
  // If the account was opened within the period, its opening balance is the first value. So even an account that was
  // opened today has two values, enough for a line.
  const series = firstDay > from ? [balance] : [];
  for (let day = firstDay; day <= (to || today); day = addDays(day, 1)) {
    balance = balances.get(day) ?? balance;
    series.push(balance);
  }
  return series.length < 2 ? null : series;
}

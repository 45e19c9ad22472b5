import {
  type AccountMovement,
  type AccountStatement,
  countsInBalance,
  type DayKey,
} from '@torvi/contracts';

interface StatementDay {
  day: DayKey;
  /** What the account held after all of them. Null before its first day. */
  balanceCents: number | null;
  /** The newest first. */
  movements: AccountMovement[];
}

/** The movements of a statement by day, the newest first. */
export function statementDays({
  account,
  openingBalanceCents,
  movements,
}: AccountStatement): StatementDay[] {
  const days = new Map<DayKey, StatementDay>();
  let balance = openingBalanceCents ?? account.openingBalanceCents;
  for (const movement of movements) {
    const day = movement.date;
    const isCounted = countsInBalance(account, day);
    if (isCounted) balance += movement.amountCents;
    const earlier = days.get(day)?.movements ?? [];
    const balanceCents = isCounted ? balance : null;
    days.set(day, { day, balanceCents, movements: [movement, ...earlier] });
  }
  return [...days.values()].reverse();
}

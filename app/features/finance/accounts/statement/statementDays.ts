import {
  type AccountMovement,
  type AccountStatement,
  countsInBalance,
  type DayKey,
} from '@torvi/contracts';

interface StatementDay {
  day: DayKey;
  /** Balance at the end of the day. Null: the day is before the account's opening date. */
  balanceCents: number | null;
  /** Movements of the day, newest first. */
  movements: AccountMovement[];
}

/** Groups the movements of a statement by day, newest first, with the account's balance at the end of each day. */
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

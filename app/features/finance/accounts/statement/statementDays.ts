import type { AccountMovement, AccountStatement, DayKey } from '@torvi/contracts';

interface StatementDay {
  day: DayKey;
  /** What the account held after all of them. */
  balanceCents: number;
  /** The newest first. */
  movements: AccountMovement[];
}

/** The movements of a statement by day, the newest first. */
export function statementDays({
  openingBalanceCents,
  movements,
}: Pick<AccountStatement, 'openingBalanceCents' | 'movements'>): StatementDay[] {
  const days = new Map<DayKey, StatementDay>();
  let balanceCents = openingBalanceCents;
  for (const movement of movements) {
    const day = movement.date;
    balanceCents += movement.amountCents;
    const earlier = days.get(day)?.movements ?? [];
    days.set(day, { day, balanceCents, movements: [movement, ...earlier] });
  }
  return [...days.values()].reverse();
}

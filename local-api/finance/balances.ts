import {
  countsInBalance,
  type DayKey,
  groupedBy,
  signedCentsOf,
  sumOf,
  type UnassignedMoney,
} from '@torvi/contracts';
import type { ConditionOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { withExclusiveEnd } from '../server/lists.ts';
import { financeAccounts } from './accounts.ts';
import { entries } from './entries.ts';
import { accountIdReader } from './moneyRoutes.ts';
import { takings } from './takings.ts';

/** Sum of similar movements in one account on one day. Negative: money that left the account. */
export interface MoneyMovement {
  accountId: string | null;
  day: DayKey;
  cents: number;
  /** Number of payments or entries in the sum. */
  count: number;
  /**
   * Data of customer payments: `route` is the payment method or provider, `backs` the number of reversed payments.
   * Absent for entries.
   */
  taking?: { route: string; kind: 'sale' | 'fiado'; feeCents: number; backs: number };
}

/** Returns all movements of money until the end of a day. Balances, statements and reports are calculated from them. */
export function movedUntil(db: Db, companyId: string, until: DayKey): MoneyMovement[] {
  const period = withExclusiveEnd({ to: until });
  return [...receivedIn(db, companyId, period), ...bookedWhere(db, companyId, { paidOn: period })];
}

/** Returns customer payments after fees, by the day on which the money reaches the account. */
export function receivedIn(
  db: Db,
  companyId: string,
  landsOn?: { from?: DayKey | undefined; before: DayKey },
): Required<MoneyMovement>[] {
  const accountOf = accountIdReader(db, companyId);
  return takings
    .groups(
      db,
      { companyId, landsOn, amountCents: { not: 0 } },
      { by: ['landsOn', 'route', 'keptIn', 'kind'], sum: ['netCents', 'feeCents', 'backs'] },
    )
    .map(({ netCents: cents, count, route, kind, feeCents, backs, ...landed }) => ({
      accountId: accountOf({ route, ...landed }),
      day: landed.landsOn,
      cents,
      count,
      taking: { route, kind, feeCents, backs },
    }));
}

/** Returns the money of paid entries. Expenses are negative. */
export function bookedWhere(
  db: Db,
  companyId: string,
  asked: ConditionOf<typeof entries>,
): MoneyMovement[] {
  return entries
    .groups(db, [{ companyId, status: 'paid' }, asked], {
      by: ['paidOn', 'accountId', 'type'],
      sum: ['amountCents'],
    })
    .map(({ paidOn, accountId, type, amountCents, count }) => ({
      accountId,
      day: paidOn ?? '',
      count,
      cents: signedCentsOf({ type, amountCents }),
    }));
}

/**
 * Returns the balance of each account at the end of a day, by account id. `moved`: all movements until then, if they
 * are already loaded.
 */
export function balancesOn(
  db: Db,
  companyId: string,
  day: DayKey,
  moved = movedUntil(db, companyId, day),
): Map<string, number> {
  const movedIn = groupedBy(moved, ({ accountId }) => accountId);
  return new Map(
    financeAccounts.find(db, { companyId }).map((account) => {
      const { id, openingBalanceCents } = account;
      const counted = (movedIn.get(id) ?? []).filter((each) => countsInBalance(account, each.day));
      const openedCents = countsInBalance(account, day) ? openingBalanceCents : 0;
      return [id, openedCents + sumOf(counted, ({ cents }) => cents)];
    }),
  );
}

/** Adds up the money that isn't in any account yet. `labelOf` returns the name of a payment method or provider. */
export function unassignedOf(
  all: readonly MoneyMovement[],
  labelOf: (route: string) => string,
): UnassignedMoney {
  const moved = all.filter(({ accountId }) => accountId === null);
  const byMethod = new Map<string, number>();
  for (const { taking, cents } of moved) {
    const key = taking?.route ?? '';
    byMethod.set(key, (byMethod.get(key) ?? 0) + cents);
  }
  return {
    amountCents: sumOf(moved, ({ cents }) => cents),
    count: sumOf(moved, ({ count }) => count),
    since: moved.map((each) => each.day).sort()[0] ?? null,
    byMethod: [...byMethod]
      .filter(([, amountCents]) => amountCents !== 0)
      .map(([key, amountCents]) => ({ key, label: labelOf(key), amountCents }))
      .sort((a, b) => b.amountCents - a.amountCents),
  };
}

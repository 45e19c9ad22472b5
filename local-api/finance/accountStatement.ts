/*
 * Builds the statement of one account from two sources: customer payments, grouped by day and
 * payment method, and paid entries. Both are merged by date, and the balances at the start and end
 * are derived from the balance of the day before the period. Days before the account's opening
 * date have no balance.
 */
import {
  type AccountMovement,
  type AccountStatement,
  addDays,
  countLabel,
  countsInBalance,
  type DayKey,
  signedCentsOf,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { withExclusiveEnd } from '../server/lists.ts';
import type { StoredStore } from '../stores/stores.ts';
import { accountRecords } from './accountRecord.ts';
import type { StoredAccount } from './accounts.ts';
import { balancesOn, receivedIn } from './balances.ts';
import { entries, type StoredEntry } from './entries.ts';
import { paymentRoutesOf } from './moneyRoutes.ts';

interface Period {
  from?: DayKey | undefined;
  to?: DayKey | undefined;
}

/**
 * Returns the movements of an account, by default of the last 30 days. Customer payments of one day are added up by
 * payment method.
 */
export function accountStatement(
  db: Db,
  store: StoredStore,
  { id }: StoredAccount,
  asked: Period,
): AccountStatement {
  const today = todayInZone(store.timezone);
  const to = asked.to ?? today;
  // Both ends belong to the period: if `to` is the 30th, `from` is the 1st, which makes 30 days.
  const from = asked.from ?? addDays(to, -29);
  const companyId = store.id;

  const labels = new Map(paymentRoutesOf(store).map(({ route, label }) => [route, label]));
  const received = receivedIn(db, companyId, withExclusiveEnd({ from, to }))
    .filter(({ accountId }) => accountId === id)
    .map(({ day, cents, taking, ...moved }): AccountMovement => {
      const { route, kind, feeCents, backs } = taking;
      const label = labels.get(route) ?? route;
      // A payment and its reversal on the same day are counted separately in the group: 2 − 1
      // leaves one payment. A group with nothing but a reversal gives 0 and keeps the plain label.
      const count = moved.count - backs;
      // The app shows the number of payments below the description, so only reversals are mentioned here.
      const description =
        count > 0 && backs > 0
          ? `${label}, com ${countLabel(backs, 'estorno', 'estornos')}`
          : label;
      return { date: day, kind, amountCents: cents, description, count, feeCents };
    });
  const booked = entries
    .find(db, { companyId, accountId: id, status: 'paid', paidOn: withExclusiveEnd({ from, to }) })
    .map(movementOf);
  // Day keys sort as text. The sort is stable, so customer payments stay before entries of the
  // same day.
  const movements = [...received, ...booked].sort((a, b) => a.date.localeCompare(b.date));

  const account = accountRecords(db, store).find((each) => each.id === id);
  if (!account) throw new Error(`No account ${id}`);
  const isCounted = (day: DayKey) => countsInBalance(account, day);
  const dayBefore = addDays(from, -1);
  // If the account opens on the first day of the period, the day before has no balance, and the
  // sum starts from the opening balance instead.
  const heldCents = isCounted(dayBefore)
    ? (balancesOn(db, companyId, dayBefore).get(id) ?? 0)
    : account.openingBalanceCents;
  // Movements before the opening date are still listed and added to `inCents` and `outCents`, but
  // they don't change the closing balance.
  const counted = movements.filter(({ date }) => isCounted(date));
  return {
    account,
    from,
    to,
    openingBalanceCents: isCounted(from) ? heldCents : null,
    inCents: sumOf(movements, ({ amountCents }) => Math.max(amountCents, 0)),
    outCents: sumOf(movements, ({ amountCents }) => Math.max(-amountCents, 0)),
    closingBalanceCents: isCounted(to)
      ? heldCents + sumOf(counted, ({ amountCents }) => amountCents)
      : null,
    movements,
  };
}

function movementOf(entry: StoredEntry): AccountMovement {
  const { id, description, transferId, paidOn, dueDate } = entry;
  return {
    date: paidOn ?? dueDate,
    kind: transferId ? 'transfer' : 'entry',
    amountCents: signedCentsOf(entry),
    description,
    entryId: id,
  };
}

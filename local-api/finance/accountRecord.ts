/*
 * Turns stored accounts into the records that the app shows, with today's balance and the payment
 * methods that lead to each account. The overview adds the money that has no account yet. It loads
 * the movements until today once and passes them on, so that the balances and the unassigned money
 * come from the same data.
 */
import {
  type AccountOverview,
  type FinanceAccount,
  financeAccountTypeLabels,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredStore } from '../stores/stores.ts';
import { financeAccounts, type StoredAccount } from './accounts.ts';
import { balancesOn, movedUntil, unassignedOf } from './balances.ts';
import { accountFor, paymentRoutesOf } from './moneyRoutes.ts';

/** Returns all accounts of a store with today's balances, including archived accounts. */
export function accountRecords(
  db: Db,
  store: StoredStore,
  moved = movedUntilToday(db, store),
): FinanceAccount[] {
  const kept = financeAccounts.find(db, { companyId: store.id }, { order: 'sortOrder' });
  const balances = balancesOn(db, store.id, todayInZone(store.timezone), moved);
  const ways = paymentRoutesOf(store);
  return kept.map((account) => {
    // These are explicit assignments. Cash without an assigned account is reported in
    // `receivesUnmappedCash` instead, which follows the fallback in `accountFor`.
    const landing = ways.filter((way) => way.accountId === account.id);
    return {
      ...plainFields(account),
      typeLabel: financeAccountTypeLabels[account.type],
      balanceCents: balances.get(account.id) ?? 0,
      routedMethods: landing.filter(({ provider }) => !provider).map(({ label }) => ({ label })),
      routedProviders: landing.flatMap(({ provider }) => provider ?? []),
      receivesUnmappedCash: ways.some(
        (way) => way.isCash && way.accountId === null && accountFor(way, kept)?.id === account.id,
      ),
    };
  });
}

const movedUntilToday = (db: Db, { id, timezone }: StoredStore) =>
  movedUntil(db, id, todayInZone(timezone));

const plainFields = ({ companyId, sortOrder, ...account }: StoredAccount) => account;

export function accountOverview(
  db: Db,
  store: StoredStore,
  includeArchived: boolean,
): AccountOverview {
  const moved = movedUntilToday(db, store);
  const accounts = accountRecords(db, store, moved);
  const labels = new Map(paymentRoutesOf(store).map(({ route, label }) => [route, label]));
  const unassigned = unassignedOf(moved, (route) => labels.get(route) ?? 'Outros');
  // Archived balances stay out of the total, but unassigned money is part of it. With 100,00 in an
  // open account, 20,00 in an archived one and 50,00 unassigned, the total is 150,00 and the
  // archived balance 20,00.
  const heldIn = (isActive: boolean) =>
    sumOf(accounts, (account) => (account.isActive === isActive ? account.balanceCents : 0));
  return {
    accounts: accounts.filter(({ isActive }) => isActive || includeArchived),
    totalBalanceCents: heldIn(true) + unassigned.amountCents,
    archivedBalanceCents: heldIn(false),
    unassigned,
  };
}

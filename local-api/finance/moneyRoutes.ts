import {
  countsInBalance,
  type PaymentProvider,
  paymentProviderLabels,
  paymentProviders,
  readSettings,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { wholeDays } from '../server/lists.ts';
import { knownMethods } from '../stores/paymentMethods.ts';
import { type StoredStore, stores, todayOf } from '../stores/stores.ts';
import { financeAccounts, type StoredAccount } from './accounts.ts';
import { type StoredTaking, takings } from './takings.ts';

/** The way that money takes, of one payment method or one provider. */
interface StoredRoute {
  id: string;
  companyId: string;
  route: string;
  /** The accounts that it was given, the latest last. Null: none that the shop has named. */
  given: (string | null)[];
}

export const moneyRoutes = new Collection('money_routes', {
  columns: ({ companyId }: StoredRoute) => ({ companyId }),
  indexes: [['companyId']],
});

/** A payment method, or a provider of the site, and the account that the store has chosen for it. */
interface PaymentRoute {
  route: string;
  label: string;
  accountId: string | null;
  isCash: boolean;
  provider?: PaymentProvider;
}

export function paymentRoutesOf(store: StoredStore): PaymentRoute[] {
  const { online } = readSettings(store.settings).payment;
  return [
    ...knownMethods(store)
      .filter(({ type }) => type !== 'store_credit')
      .map(({ id, type, label, accountId }) => ({
        route: id,
        label,
        accountId,
        isCash: type === 'cash',
      })),
    ...paymentProviders.map((provider) => ({
      route: provider,
      label: `${paymentProviderLabels[provider]} (site)`,
      accountId: online.providerAccounts[provider],
      isCash: false,
      provider,
    })),
  ];
}

/** Follows the settings and accounts of a store after any of them changed. */
export function updateMoneyRoutes(db: Db, companyId: string) {
  const store = stores.get(db, companyId);
  if (!store) return;
  const accounts = financeAccounts.find(db, { companyId });
  for (const way of paymentRoutesOf(store)) {
    const id = `${companyId}/${way.route}`;
    const given = moneyRoutes.get(db, id)?.given ?? [];
    const accountId = accountFor(way, accounts)?.id ?? null;
    if (given.at(-1) === accountId) continue;
    const former = given.filter((each) => each !== null && each !== accountId);
    moneyRoutes.put(db, { id, companyId, route: way.route, given: [...former, accountId] });
  }
}

/** Cash that has no account of its own goes to the default one. Archived accounts receive nothing. */
export function accountFor(
  { accountId, isCash }: Pick<PaymentRoute, 'accountId' | 'isCash'>,
  accounts: readonly StoredAccount[],
): StoredAccount | undefined {
  const active = accounts.filter(({ isActive }) => isActive);
  const chosen = active.find(({ id }) => id === accountId);
  return chosen ?? (isCash ? active.find(({ isDefault }) => isDefault) : undefined);
}

/**
 * Tells in which account the money of customers lies: the latest that its way was given, of those whose first day had
 * come. What is older than all of them is part of what the first one began with.
 */
export function accountIdReader(db: Db, companyId: string) {
  const active = financeAccounts.find(db, { companyId }).filter(({ isActive }) => isActive);
  const ways = new Map(
    moneyRoutes.find(db, { companyId }).map(({ route, given }) => {
      const accounts = given.flatMap((id) => active.find((account) => account.id === id) ?? []);
      return [route, given.at(-1) === null ? [] : accounts];
    }),
  );
  return ({ route, landsOn, keptIn }: Pick<StoredTaking, 'route' | 'landsOn' | 'keptIn'>) => {
    const accounts = ways.get(route) ?? [];
    const latest = accounts.findLast((account) => countsInBalance(account, landsOn));
    return keptIn ?? (latest ?? accounts[0])?.id ?? null;
  };
}

/**
 * An account that is closed gets nothing more. What it has received stays there, and so does what its ways had brought
 * to other accounts before: whichever account they are given next has no part in that.
 */
export function pinTakingsToAccounts(db: Db, { id, companyId }: StoredAccount) {
  const until = wholeDays({ to: todayOf(db, companyId) });
  const accountOf = accountIdReader(db, companyId);
  const routes = moneyRoutes.find(db, { companyId }).filter(({ given }) => given.at(-1) === id);
  const ending = new Set(routes.map(({ route }) => route));
  // What a statement has may be taken from it again.
  const movable = { anyOf: [{ keptIn: null }, { reconciled: true }] };
  for (const taking of takings.find(db, { companyId, landsOn: until, ...movable })) {
    const keptIn = accountOf(taking);
    if (keptIn === id || ending.has(taking.route)) takings.put(db, { ...taking, keptIn });
  }
}

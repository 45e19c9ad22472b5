import {
  countsInBalance,
  type PaymentProvider,
  paymentProviderLabels,
  paymentProviders,
  readSettings,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { withExclusiveEnd } from '../server/lists.ts';
import { knownMethods } from '../stores/paymentMethods.ts';
import { type StoredStore, stores, todayOf } from '../stores/stores.ts';
import { financeAccounts, type StoredAccount } from './accounts.ts';
import { type StoredTaking, takings } from './takings.ts';

/** Accounts that have received the money of one payment method or provider. */
interface StoredRoute {
  id: string;
  companyId: string;
  route: string;
  /** Ids of the accounts in the order in which they were assigned, the current one last. Null: no account. */
  given: (string | null)[];
}

export const moneyRoutes = new Collection('money_routes', {
  columns: ({ companyId }: StoredRoute) => ({ companyId }),
  indexes: [['companyId']],
});

/** Payment method or online payment provider, with the account that the store has chosen for its money. */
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

/**
 * Saves which account receives the money of each payment method and provider from now on. Has to be called after every
 * change of a store's settings or accounts.
 */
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

/**
 * Returns the account that receives new payments of a payment method. Cash without a chosen account goes to the default
 * account. Archived accounts receive nothing.
 */
export function accountFor(
  { accountId, isCash }: Pick<PaymentRoute, 'accountId' | 'isCash'>,
  accounts: readonly StoredAccount[],
): StoredAccount | undefined {
  const active = accounts.filter(({ isActive }) => isActive);
  const chosen = active.find(({ id }) => id === accountId);
  return chosen ?? (isCash ? active.find(({ isDefault }) => isDefault) : undefined);
}

/**
 * Returns a function that tells which account holds a customer payment. A payment method may have had several accounts:
 * the latest one that was already open when the money arrived holds the payment. Money from before all of them were
 * opened belongs to the first one, whose opening balance includes it.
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
 * Saves in each payment which account holds it now, so that the payment stays there when its payment method gets
 * another account. Covers the payments in the given account, and all earlier payments by methods that are assigned to
 * it now.
 */
export function pinTakingsToAccounts(db: Db, { id, companyId }: StoredAccount) {
  const until = withExclusiveEnd({ to: todayOf(db, companyId) });
  const accountOf = accountIdReader(db, companyId);
  const routes = moneyRoutes.find(db, { companyId }).filter(({ given }) => given.at(-1) === id);
  const ending = new Set(routes.map(({ route }) => route));
  // Includes payments that are matched with a bank statement, because they need an account if the match is undone.
  const movable = { anyOf: [{ keptIn: null }, { reconciled: true }] };
  for (const taking of takings.find(db, { companyId, landsOn: until, ...movable })) {
    const keptIn = accountOf(taking);
    if (keptIn === id || ending.has(taking.route)) takings.put(db, { ...taking, keptIn });
  }
}

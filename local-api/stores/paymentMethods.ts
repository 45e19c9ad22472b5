import { type PaymentMethod, readSettings } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { financeAccounts } from '../finance/accounts.ts';
import type { StoredStore } from './stores.ts';

/**
 * Returns all payment methods that the store has ever had. Removed ones still belong to earlier payments, and to
 * offline sales that are sent later.
 */
export function knownMethods({ settings, formerMethods = [] }: StoredStore): PaymentMethod[] {
  return [...readSettings(settings).payment.methods, ...formerMethods];
}

/**
 * Returns what to save when a store's payment methods are replaced. Methods that aren't in the new list are kept as
 * former methods.
 */
export function paymentMethodsToSave(
  db: Db,
  store: StoredStore,
  methods: readonly PaymentMethod[],
) {
  const stays = new Set(methods.map(({ id }) => id));
  const accounts = new Set(financeAccounts.find(db, { companyId: store.id }).map(({ id }) => id));
  return {
    formerMethods: knownMethods(store).filter(({ id }) => !stays.has(id)),
    // A method whose account no longer exists is saved without an account.
    methods: methods.map(({ accountId, ...method }) => ({
      ...method,
      accountId: accountId && accounts.has(accountId) ? accountId : null,
    })),
  };
}

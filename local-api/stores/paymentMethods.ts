import { type PaymentMethod, readSettings } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { financeAccounts } from '../finance/accounts.ts';
import type { StoredStore } from './stores.ts';

/**
 * All methods that the store has ever had. What a former one has brought in stays in its account, and
 * devices that sold without a connection may still name it.
 */
export function knownMethods({ settings, formerMethods = [] }: StoredStore): PaymentMethod[] {
  return [...readSettings(settings).payment.methods, ...formerMethods];
}

/** What changes in a store when it gets these methods in place of its own. */
export function newMethods(db: Db, store: StoredStore, methods: readonly PaymentMethod[]) {
  const stays = new Set(methods.map(({ id }) => id));
  const accounts = new Set(financeAccounts.find(db, { companyId: store.id }).map(({ id }) => id));
  return {
    formerMethods: knownMethods(store).filter(({ id }) => !stays.has(id)),
    // An account that is gone receives nothing.
    methods: methods.map(({ accountId, ...method }) => ({
      ...method,
      accountId: accountId && accounts.has(accountId) ? accountId : null,
    })),
  };
}

import { randomUUID } from 'node:crypto';
import { defaultTimeZone, type StoreProfile } from '@torvi/contracts';
import { newCatalog } from '../catalog/catalog.ts';
import { reserveSlug } from '../catalog/catalogUrls.ts';
import type { Db } from '../database/database.ts';
import { financeAccounts, plainAccount } from '../finance/accounts.ts';
import { updateMoneyRoutes } from '../finance/moneyRoutes.ts';
import { type StoredStore, stores } from './stores.ts';

const emptyProfile: Omit<StoreProfile, 'name'> = {
  legalName: null,
  document: null,
  stateRegistration: null,
  segment: null,
  email: null,
  phone: null,
  whatsapp: null,
  zipCode: null,
  street: null,
  number: null,
  complement: null,
  district: null,
  city: null,
  state: null,
};

/** Creates a store with default settings, a cash account and an unpublished catalogue. */
export function createStore(
  db: Db,
  profile: Partial<StoreProfile> & { name: string },
): StoredStore {
  const store = stores.put(db, {
    ...emptyProfile,
    ...profile,
    id: randomUUID(),
    logoUrl: null,
    timezone: defaultTimeZone,
    allowSupportAccess: false,
    deletionScheduledFor: null,
    onboarding: { dismissedCards: [], completedTour: false },
    settings: {},
    createdAt: new Date().toISOString(),
    catalog: newCatalog(db, profile.name),
  });
  reserveSlug(db, store);
  // Every store starts with a cash account, so that its first payments already have an account.
  financeAccounts.put(db, {
    ...plainAccount,
    id: randomUUID(),
    companyId: store.id,
    name: 'Caixa da loja',
    type: 'cash',
    color: '#0A875D',
    isDefault: true,
  });
  updateMoneyRoutes(db, store.id);
  return store;
}

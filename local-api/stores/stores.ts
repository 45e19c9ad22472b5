import {
  type CatalogSettings,
  type Company,
  type CompanyOption,
  type DayKey,
  defaultTimeZone,
  type PaymentMethod,
  readSettings,
  type SavedSettings,
  todayInZone,
} from '@torvi/contracts';
import { members } from '../accounts/members.ts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/** A catalogue as it is stored. Its logo belongs to the store, and its pictures have paths instead of full URLs. */
export type StoredCatalog = Omit<CatalogSettings, 'url' | 'logoUrl' | 'feeds'>;

/** A store as it is stored. Settings that nobody has changed are absent. */
export interface StoredStore extends Omit<Company, 'settings'> {
  settings: SavedSettings;
  formerMethods?: PaymentMethod[];
  catalog: StoredCatalog;
  createdAt: string;
}

export const stores = new Collection('stores', {
  columns: ({ catalog }: StoredStore) => ({ customDomain: catalog.customDomain }),
  indexes: [['customDomain']],
});

export function companyOf(store: StoredStore): Company {
  const { catalog, createdAt, formerMethods, ...company } = store;
  return { ...company, settings: readSettings(store.settings) };
}

export const todayOf = (db: Db, id: string): DayKey =>
  todayInZone(stores.get(db, id)?.timezone ?? defaultTimeZone);

/** Returns the stores in which a user is an active member. */
export function storesOf(db: Db, userId: string): CompanyOption[] {
  return members.find(db, { userId }).flatMap(({ companyId, role, isActive }) => {
    const store = isActive && stores.get(db, companyId);
    return store ? [{ id: store.id, name: store.name, logoUrl: store.logoUrl, role }] : [];
  });
}

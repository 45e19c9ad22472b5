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

/** A store's catalogue as it is kept. Its logo is the store's own, and its pictures are kept without an origin. */
export type StoredCatalog = Omit<CatalogSettings, 'url' | 'logoUrl' | 'feeds'>;

/** A store with its settings as they were saved: fields that nobody changed are absent. */
export interface StoredStore extends Omit<Company, 'settings'> {
  settings: SavedSettings;
  /** Payment methods that were taken away. */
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

/** The day that it is where a store is. */
export const todayOf = (db: Db, id: string): DayKey =>
  todayInZone(stores.get(db, id)?.timezone ?? defaultTimeZone);

/** The stores a person belongs to. */
export function storesOf(db: Db, userId: string): CompanyOption[] {
  return members.find(db, { userId }).flatMap(({ companyId, role, isActive }) => {
    const store = isActive && stores.get(db, companyId);
    return store ? [{ id: store.id, name: store.name, logoUrl: store.logoUrl, role }] : [];
  });
}

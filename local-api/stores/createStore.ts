import { randomUUID } from 'node:crypto';
import { defaultTimeZone, type StoreProfile, slugify } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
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

/** A new store with default settings. */
export function createStore(
  db: Db,
  profile: Partial<StoreProfile> & { name: string },
): StoredStore {
  return stores.put(db, {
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
    catalog: { slug: slugify(profile.name), isPublished: false },
  });
}

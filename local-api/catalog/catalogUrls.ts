import { type CatalogSettings, reservedSlugs, type SlugAvailability } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

interface CatalogOwner {
  id: string;
  catalog: Pick<CatalogSettings, 'slug' | 'isPublished'>;
}

export const customerPages = '/vitrine';

const origins = new WeakMap<Db, string>();

/** Sets the public origin of this server, for the links that customers get. */
export function setPublicOrigin(db: Db, origin: string) {
  origins.set(db, origin);
}

export const customerUrl = (db: Db, path: string) => `${origins.get(db)}${customerPages}/${path}`;

export const catalogUrl = (db: Db, { catalog }: CatalogOwner) => customerUrl(db, catalog.slug);

/**
 * Returns the URLs of the product feeds. They contain the store's id instead of its slug: stores enter these URLs on
 * other websites, where they must still work after the slug has changed.
 */
export const feedUrls = (db: Db, { id }: CatalogOwner) => ({
  google: customerUrl(db, `feeds/google/${id}.xml`),
  meta: customerUrl(db, `feeds/meta/${id}.xml`),
});

interface CatalogAddress {
  /** Slug of the catalogue, the last part of its URL. */
  id: string;
  companyId: string;
  /**
   * Whether the catalogue was ever public under this slug. If so, no other store can get the slug, because printed QR
   * codes and old messages still link to it.
   */
  wasPublished: boolean;
}

const addresses = new Collection<CatalogAddress>('catalog_addresses', {
  columns: () => ({}),
  indexes: [],
  outlivesStore: true,
});

/**
 * Reserves the current slug for a store. Releases its former slug, unless the catalogue was published under that slug.
 */
export function reserveSlug(db: Db, { id: companyId, catalog }: CatalogOwner, formerSlug?: string) {
  const former = formerSlug !== catalog.slug ? addresses.get(db, formerSlug) : undefined;
  if (former && !former.wasPublished) addresses.remove(db, former.id);
  const wasPublished =
    catalog.isPublished || addresses.get(db, catalog.slug)?.wasPublished === true;
  addresses.put(db, { id: catalog.slug, companyId, wasPublished });
}

/** Tells whether a store can use a slug, and suggests another one if it can't. The slug must be well formed. */
export function availabilityOf(
  db: Db,
  slug: string,
  { id, catalog }: CatalogOwner,
): SlugAvailability {
  const holder = addresses.get(db, slug)?.companyId;
  if (slug === catalog.slug || holder === id) return { available: true, slug };
  const isReserved = reservedSlugs.includes(slug);
  if (!isReserved && holder === undefined) return { available: true, slug };
  return {
    available: false,
    slug,
    message: isReserved ? 'Este endereço é reservado.' : 'Este endereço já está em uso.',
    suggestion: freeSlug(db, isReserved ? catalog.slug : slug),
  };
}

/** Returns the wanted slug if it is free, or else adds the first free number: "flor", "flor-2". */
export function freeSlug(db: Db, wanted: string): string {
  const stem = wanted.length >= 3 ? wanted : `loja-${wanted}`.replace(/-$/, '-online');
  const isFree = (slug: string) => !reservedSlugs.includes(slug) && !addresses.get(db, slug);
  for (let count = 1; ; count++) {
    const slug = count === 1 ? stem : `${stem.slice(0, 42).replace(/-$/, '')}-${count}`;
    if (isFree(slug)) return slug;
  }
}

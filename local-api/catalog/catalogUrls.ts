import { type CatalogSettings, reservedSlugs, type SlugAvailability } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

interface CatalogOwner {
  id: string;
  catalog: Pick<CatalogSettings, 'slug' | 'isPublished'>;
}

/** Where this server has the pages that customers see. */
export const customerPages = '/vitrine';

const origins = new WeakMap<Db, string>();

/** Chooses the public address of this server, for the links that customers get. */
export function setPublicOrigin(db: Db, origin: string) {
  origins.set(db, origin);
}

export const customerUrl = (db: Db, path: string) => `${origins.get(db)}${customerPages}/${path}`;

export const catalogUrl = (db: Db, { catalog }: CatalogOwner) => customerUrl(db, catalog.slug);

/** Feeds are typed into other shops, which nobody tells of a new slug. */
export const feedUrls = (db: Db, { id }: CatalogOwner) => ({
  google: customerUrl(db, `feeds/google/${id}.xml`),
  meta: customerUrl(db, `feeds/meta/${id}.xml`),
});

interface CatalogAddress {
  /** The slug. */
  id: string;
  companyId: string;
  /** Printed QR codes and old messages still lead there, so it is never handed to another store. */
  wasPublished: boolean;
}

const addresses = new Collection<CatalogAddress>('catalog_addresses', {
  columns: () => ({}),
  indexes: [],
  outlivesStore: true,
});

/** Gives a store the address of its catalogue. The one before stays its own once customers have had it. */
export function reserveSlug(db: Db, { id: companyId, catalog }: CatalogOwner, before?: string) {
  const former = before !== catalog.slug ? addresses.get(db, before) : undefined;
  if (former && !former.wasPublished) addresses.remove(db, former.id);
  const wasPublished =
    catalog.isPublished || addresses.get(db, catalog.slug)?.wasPublished === true;
  addresses.put(db, { id: catalog.slug, companyId, wasPublished });
}

/** Whether a store may have an address. It must be well formed. */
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

/** The address itself when it is free, else the first free one that is like it: "flor", "flor-2". */
export function freeSlug(db: Db, wanted: string): string {
  const stem = wanted.length >= 3 ? wanted : `loja-${wanted}`.replace(/-$/, '-online');
  const isFree = (slug: string) => !reservedSlugs.includes(slug) && !addresses.get(db, slug);
  for (let count = 1; ; count++) {
    const slug = count === 1 ? stem : `${stem.slice(0, 42).replace(/-$/, '')}-${count}`;
    if (isFree(slug)) return slug;
  }
}

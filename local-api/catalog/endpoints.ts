import { randomUUID } from 'node:crypto';
import {
  type AuditAction,
  type BannerUpload,
  type CatalogBanner,
  type CatalogPatch,
  catalogPatchSchema,
  check,
  maxBanners,
  type OutputOf,
  slugField,
  slugQuerySchema,
} from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import { type ChangeOf, changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { putPicture } from '../media/endpoints.ts';
import { keepMedia, media } from '../media/media.ts';
import { readPicture } from '../media/readPicture.ts';
import type { Call } from '../server/call.ts';
import { endpoint, uploadEndpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { changeStore, currentStore } from '../stores/currentStore.ts';
import { type StoredCatalog, type StoredStore, stores } from '../stores/stores.ts';
import { catalogRecord } from './catalog.ts';
import { availabilityOf, reserveSlug } from './catalogUrls.ts';
import { checkDomain } from './customDomain.ts';

const access = 'catalog.manage';

export const catalogEndpoints = [
  endpoint('GET /catalog', { access, maxSeen: 1 }, (call) => catalogRecord(call)),

  endpoint('PATCH /catalog', { access, body: catalogPatchSchema }, (call) => {
    const store = currentStore(call);
    const { logoUrl, banners, ...values } = call.body;
    demandFreeAddress(call.db, store, call.body);
    call.auditAction = auditActionOf(call.body);
    changeCatalog(call, {
      ...values,
      banners: banners && keptBanners(call, store, banners),
      customDomainVerifiedAt: isNewDomain(store, call.body) ? null : undefined,
    });
    if (logoUrl !== undefined) changeStore(call, { logoUrl: logoUrl && call.pathOf(logoUrl) });
    return catalogRecord(call);
  }),

  endpoint('GET /catalog/slug-available', { access, query: slugQuerySchema }, (call) => {
    const { slug } = call.query;
    const checked = check(slugField, slug);
    if (!checked.ok) return { available: false, slug, message: Object.values(checked.fields)[0] };
    return { ...availabilityOf(call.db, checked.value, currentStore(call)), slug };
  }),

  // The old logo isn't deleted, because receipts that customers have received show it.
  uploadEndpoint('POST /catalog/logo', { access, read: readPicture }, (call) => {
    const { id, url } = putPicture(call, call.body);
    keepMedia(call.db, [id]);
    changeStore(call, { logoUrl: url });
    return { logoUrl: call.addressOf(url) };
  }),

  uploadEndpoint('POST /catalog/banners', { access, read: readPicture }, (call): BannerUpload => {
    const { id: mediaId, url: imageUrl } = putPicture(call, call.body);
    keepMedia(call.db, [mediaId]);
    const banner = { id: randomUUID(), imageUrl, mediaId, title: null, link: null };
    const before = currentStore(call).catalog.banners;
    if (before.length < maxBanners) changeCatalog(call, { banners: [...before, banner] });
    return {
      banners: catalogRecord(call).banners,
      banner: { ...banner, imageUrl: call.addressOf(imageUrl) },
    };
  }),

  endpoint('POST /catalog/custom-domain/verify', { access }, (call) => {
    const { customDomain } = currentStore(call).catalog;
    if (!customDomain) throw refuse.unprocessable('Salve o domínio antes de verificar.');
    const result = checkDomain(customDomain, call.services);
    changeCatalog(call, { customDomainVerifiedAt: result.verifiedAt ?? null });
    if (result.verified) {
      log(call, 'catalog.custom_domain_verified', { of: { name: customDomain } });
    }
    return result;
  }),
];

/** Lets the audit log read catalogue settings by store id, because they have no id of their own. */
const catalogs = {
  get(db: Db, id: string) {
    const store = stores.get(db, id);
    return store && { ...store.catalog, logoUrl: store.logoUrl, id };
  },
};

function changeCatalog(call: Call, change: ChangeOf<StoredCatalog>) {
  const { id, catalog } = currentStore(call);
  const before = catalogs.get(call.db, id);
  if (before) call.subject ??= { records: catalogs, before };
  const next = changed(catalog, change);
  // Settings that other pages of the app use too. If one of them changes, the store's open pages are notified.
  const shown = ['slug', 'isPublished', 'customDomain', 'theme', 'allowOrders'] as const;
  const isShownElsewhere = shown.some((name) => next[name] !== catalog[name]);
  if (isShownElsewhere) changeStore(call, { catalog: next });
  else stores.change(call.db, id, { catalog: next });
  reserveSlug(call.db, currentStore(call), catalog.slug);
}

type Sent = OutputOf<typeof catalogPatchSchema>;

const isNewDomain = ({ catalog }: StoredStore, { customDomain }: Sent) =>
  customDomain !== undefined && customDomain !== catalog.customDomain;

function demandFreeAddress(db: Db, store: StoredStore, { slug, customDomain }: Sent) {
  if (slug !== undefined) {
    const { available, message = '', suggestion } = availabilityOf(db, slug, store);
    if (!available) throw refuse.conflict(message, { suggestion });
  }
  if (customDomain && stores.find(db, { customDomain }).some(({ id }) => id !== store.id)) {
    throw refuse.fields({ customDomain: 'Este domínio já é usado por outra loja.' });
  }
}

/**
 * Returns the banners to save. Only their order and texts come from the request; the pictures stay as stored. A banner
 * that another device has removed meanwhile is added again.
 */
function keptBanners(
  call: Call,
  { catalog }: StoredStore,
  sent: readonly CatalogBanner[],
): CatalogBanner[] {
  return sent.map(({ id, mediaId, title, link }) => {
    const known = catalog.banners.find((banner) => banner.id === id);
    const imageUrl = known?.imageUrl ?? call.find(media, mediaId)?.url;
    if (!imageUrl)
      throw refuse.fields({ banners: 'Um dos banners não existe mais. Envie de novo.' });
    return { id, imageUrl, mediaId: known?.mediaId ?? mediaId, title, link };
  });
}

function auditActionOf({ isPublished }: CatalogPatch): AuditAction {
  if (isPublished === undefined) return 'catalog.updated';
  return isPublished ? 'catalog.published' : 'catalog.unpublished';
}

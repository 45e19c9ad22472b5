import { type CatalogSettings, slugify } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { currentStore } from '../stores/currentStore.ts';
import type { StoredCatalog } from '../stores/stores.ts';
import { catalogUrl, feedUrls, freeSlug } from './catalogUrls.ts';

const plainCatalog: Omit<StoredCatalog, 'slug'> = {
  isPublished: false,
  theme: 'classic',
  primaryColor: '#0A875D',
  accentColor: '#FFB81C',
  banners: [],
  headline: null,
  description: null,
  whatsapp: null,
  phone: null,
  email: null,
  showAddress: true,
  instagram: null,
  facebook: null,
  tiktok: null,
  website: null,
  showPrices: true,
  showOutOfStock: true,
  showSearch: true,
  showCategories: true,
  showFeatured: true,
  defaultView: 'grid',
  defaultSort: 'featured',
  allowOrders: true,
  minOrderCents: null,
  orderMessage: null,
  requireAddress: false,
  acceptedPaymentMethods: ['pix', 'credit_card', 'debit_card', 'cash'],
  businessHours: [],
  closedMessage: null,
  customDomain: null,
  customDomainVerifiedAt: null,
  seoTitle: null,
  seoDescription: null,
  metaPixelId: null,
  gaMeasurementId: null,
  privacyPolicy: null,
};

/** Returns the settings of a new store's catalogue, which isn't published yet. */
export const newCatalog = (db: Db, storeName: string): StoredCatalog => ({
  ...plainCatalog,
  slug: freeSlug(db, slugify(storeName)),
});

/** Returns the open store's catalogue settings in the form that the app gets. */
export function catalogRecord(call: Call): CatalogSettings {
  const store = currentStore(call);
  const { catalog, logoUrl } = store;
  return {
    ...catalog,
    url: catalogUrl(call.db, store),
    logoUrl: logoUrl && call.addressOf(logoUrl),
    banners: catalog.banners.map((banner) => ({
      ...banner,
      imageUrl: call.addressOf(banner.imageUrl),
    })),
    feeds: catalog.isPublished ? feedUrls(call.db, store) : null,
  };
}

import type { PaymentMethodType } from '../orders/payments.ts';

export const catalogThemes = ['classic', 'modern'] as const;
export type CatalogTheme = (typeof catalogThemes)[number];

export const catalogViews = ['grid', 'list'] as const;
export type CatalogView = (typeof catalogViews)[number];

export const catalogSorts = [
  'featured',
  'recent',
  'price_asc',
  'price_desc',
  'name',
  'best_sellers',
] as const;
export type CatalogSort = (typeof catalogSorts)[number];

export interface CatalogBanner {
  id: string;
  imageUrl: string;
  mediaId: string | null;
  /** Also what is read out in place of the picture. */
  title: string | null;
  /** What opens when it is tapped. */
  link: string | null;
}

export interface BusinessHoursInterval {
  /** 0 is Sunday. */
  weekday: number;
  /** "09:00". */
  open: string;
  /** Earlier than `open`: on the next day. The same: open for 24 hours. */
  close: string;
}

/** The store's page on the web, where its customers look around and order. */
export interface CatalogSettings {
  /** The store's own part of the address. */
  slug: string;
  url: string;
  isPublished: boolean;

  theme: CatalogTheme;
  /** Buttons and highlights. White text stands on it. */
  primaryColor: string;
  /** Coupons and tags. */
  accentColor: string;
  logoUrl: string | null;
  banners: CatalogBanner[];

  headline: string | null;
  description: string | null;
  /** Where orders arrive. Null: at the number of the store. */
  whatsapp: string | null;
  phone: string | null;
  email: string | null;
  showAddress: boolean;
  instagram: string | null;
  facebook: string | null;
  tiktok: string | null;
  website: string | null;

  showPrices: boolean;
  showOutOfStock: boolean;
  showSearch: boolean;
  showCategories: boolean;
  showFeatured: boolean;
  defaultView: CatalogView;
  defaultSort: CatalogSort;

  /** Without it, the catalogue only shows what there is. */
  allowOrders: boolean;
  minOrderCents: number | null;
  orderMessage: string | null;
  /** Also of those who fetch their order. */
  requireAddress: boolean;
  acceptedPaymentMethods: PaymentMethodType[];

  /** None: the store always counts as open. */
  businessHours: BusinessHoursInterval[];
  closedMessage: string | null;

  customDomain: string | null;
  /** Null until the domain was found to lead here. */
  customDomainVerifiedAt: string | null;

  seoTitle: string | null;
  seoDescription: string | null;
  metaPixelId: string | null;
  gaMeasurementId: string | null;
  privacyPolicy: string | null;
  /** The addresses under which other shops read the products. */
  feeds: { google: string; meta: string } | null;
}

/** Whether a domain of the store leads to its catalogue, and what to do when it doesn't. */
export interface CustomDomainCheck {
  verified: boolean;
  verifiedAt?: string;
  message: string;
  instructions: string[];
  /** What the CNAME record of the domain has to name. */
  target: string;
  /** For the A record of a domain without "www". */
  publicIp: string | null;
  /** The records that the domain has today. */
  found: { cname: string[]; a: string[] };
}

/** Whether the catalogue can have an address. */
export interface SlugAvailability {
  available: boolean;
  /** As it was asked for. */
  slug: string;
  message?: string;
  /** One that is free. */
  suggestion?: string;
}

export interface BannerUpload {
  /** All of them, with the new one. */
  banners: CatalogBanner[];
  banner: CatalogBanner;
}

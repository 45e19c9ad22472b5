import * as v from 'valibot';
import { paymentMethodTypes } from '../orders/payments.ts';
import {
  centsField,
  choice,
  colorField,
  integerFrom,
  optionalEmailField,
  optionalIdField,
  optionalText,
  ownPhoneField,
  text,
} from '../schema/pieces.ts';
import { CUSTOM_DOMAIN_PATTERN, slugField } from './addresses.ts';

const imageAddress = v.pipe(text(1_000), v.url());

/** Leads to a page, with "https:" or without any scheme: a colon is one's end unless a path came before. */
const WEB_LINK_PATTERN = /^(https?:|[^:]*$|[^:]*[/?#])/i;

/** How long the texts of the catalogue may be. */
export const catalogLengths = {
  bannerTitle: 80,
  bannerLink: 300,
  headline: 120,
  description: 1_000,
  instagram: 120,
  facebook: 200,
  tiktok: 120,
  website: 200,
  orderMessage: 500,
  closedMessage: 200,
  seoTitle: 70,
  seoDescription: 160,
  privacyPolicy: 20_000,
} as const;

const bannerSchema = v.object({
  id: v.pipe(v.string(), v.minLength(1), v.maxLength(40)),
  imageUrl: imageAddress,
  mediaId: optionalIdField,
  /** Also what is read out in place of the picture. */
  title: optionalText(catalogLengths.bannerTitle),
  /** What opens when it is tapped. */
  link: v.pipe(
    optionalText(catalogLengths.bannerLink),
    v.check(
      (link) => WEB_LINK_PATTERN.test(link ?? ''),
      'Use no banner um link que comece com https://',
    ),
  ),
});
export type CatalogBanner = v.InferOutput<typeof bannerSchema>;

const timeField = v.pipe(v.string(), v.regex(/^\d{2}:\d{2}$/, 'Horário inválido'));

const businessHoursSchema = v.object({
  /** 0 is Sunday. */
  weekday: integerFrom(0, 6),
  /** "09:00". */
  open: timeField,
  /** Earlier than `open`: on the next day. The same: open for 24 hours. */
  close: timeField,
});
export type BusinessHoursInterval = v.InferOutput<typeof businessHoursSchema>;

/** A text that has to look like something, unless it is empty, which clears the field. */
const patternOrNothing = (pattern: RegExp, message: string) =>
  v.nullish(
    v.pipe(
      v.string(),
      v.trim(),
      v.check((value) => value === '' || pattern.test(value), message),
      v.transform((value) => value || null),
    ),
    null,
  );

export const maxBanners = 8;
export const noRoomForBanner = `O catálogo aceita até ${maxBanners} banners. Remova um para adicionar outro.`;

const fields = v.object({
  slug: slugField,
  isPublished: v.boolean(),

  theme: choice(['classic', 'modern']),
  /** Buttons and highlights. White text stands on it. */
  primaryColor: colorField,
  /** Coupons and tags. */
  accentColor: colorField,
  logoUrl: v.nullable(imageAddress),
  banners: v.pipe(v.array(bannerSchema), v.maxLength(maxBanners)),

  headline: optionalText(catalogLengths.headline),
  description: optionalText(catalogLengths.description),
  /** Where orders arrive. Null: at the number of the store. */
  whatsapp: ownPhoneField,
  phone: ownPhoneField,
  email: optionalEmailField,
  showAddress: v.boolean(),
  instagram: optionalText(catalogLengths.instagram),
  facebook: optionalText(catalogLengths.facebook),
  tiktok: optionalText(catalogLengths.tiktok),
  website: optionalText(catalogLengths.website),

  showPrices: v.boolean(),
  showOutOfStock: v.boolean(),
  showSearch: v.boolean(),
  showCategories: v.boolean(),
  showFeatured: v.boolean(),
  defaultView: choice(['grid', 'list']),
  defaultSort: choice(['featured', 'recent', 'price_asc', 'price_desc', 'name', 'best_sellers']),

  /** Without it, the catalogue only shows what there is. */
  allowOrders: v.boolean(),
  minOrderCents: v.nullish(centsField, null),
  orderMessage: optionalText(catalogLengths.orderMessage),
  /** Also of those who fetch their order. */
  requireAddress: v.boolean(),
  acceptedPaymentMethods: v.pipe(v.array(choice(paymentMethodTypes)), v.maxLength(10)),

  /** None: the store always counts as open. */
  businessHours: v.pipe(v.array(businessHoursSchema), v.maxLength(50)),
  closedMessage: optionalText(catalogLengths.closedMessage),

  customDomain: v.pipe(
    patternOrNothing(CUSTOM_DOMAIN_PATTERN, 'Domínio inválido'),
    v.transform((domain) => domain?.toLowerCase() ?? null),
  ),

  seoTitle: optionalText(catalogLengths.seoTitle),
  seoDescription: optionalText(catalogLengths.seoDescription),
  metaPixelId: patternOrNothing(/^\d{5,20}$/, 'ID do Pixel inválido'),
  gaMeasurementId: patternOrNothing(/^G-[A-Z0-9]{4,15}$/, 'ID do GA4 inválido (G-XXXX)'),
  privacyPolicy: optionalText(catalogLengths.privacyPolicy),
});

/** Fields that are not sent keep what is stored. */
export const catalogPatchSchema = v.partial(fields);
export type CatalogPatch = v.InferInput<typeof catalogPatchSchema>;

/** The store's page on the web, where its customers look around and order. */
export interface CatalogSettings extends v.InferOutput<typeof fields> {
  url: string;
  /** Null until the domain was found to lead here. */
  customDomainVerifiedAt: string | null;
  /** The addresses under which other shops read the products. */
  feeds: { google: string; meta: string } | null;
}
export type CatalogTheme = CatalogSettings['theme'];
export type CatalogSort = CatalogSettings['defaultSort'];

export interface BannerUpload {
  /** Those of the catalogue, with the new one where there was room: else it comes in by a save that takes one away. */
  banners: CatalogBanner[];
  banner: CatalogBanner;
}

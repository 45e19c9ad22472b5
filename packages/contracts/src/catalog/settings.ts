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

/**
 * Matches URLs that begin with http:, https: or no scheme. Refuses other schemes, such as "javascript:". A colon after
 * "/", "?" or "#" is allowed, because it isn't part of a scheme.
 */
const WEB_LINK_PATTERN = /^(https?:|[^:]*$|[^:]*[/?#])/i;

/** Maximum lengths of the catalogue's texts, in characters. */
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
  /** Title of the banner, also used as the alternative text of its picture. */
  title: optionalText(catalogLengths.bannerTitle),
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
  /** Day of the week, from 0 (Sunday) to 6 (Saturday). */
  weekday: integerFrom(0, 6),
  /** Opening time, such as "09:00". */
  open: timeField,
  /** Closing time. Earlier than `open`: on the next day. Equal to `open`: open for 24 hours. */
  close: timeField,
});
export type BusinessHoursInterval = v.InferOutput<typeof businessHoursSchema>;

/**
 * Builds the schema of an optional text that must match a pattern. An empty text becomes null, which clears the field.
 */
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
  /** Colour of buttons and highlights, which have white text on them. */
  primaryColor: colorField,
  /** Colour of coupons and of badges such as "on sale". */
  accentColor: colorField,
  logoUrl: v.nullable(imageAddress),
  banners: v.pipe(v.array(bannerSchema), v.maxLength(maxBanners)),

  headline: optionalText(catalogLengths.headline),
  description: optionalText(catalogLengths.description),
  /** WhatsApp number that receives the catalogue's orders. Null: the store's usual number receives them. */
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

  /** False: customers can see the products, but can't order. */
  allowOrders: v.boolean(),
  minOrderCents: v.nullish(centsField, null),
  orderMessage: optionalText(catalogLengths.orderMessage),
  /** True: customers must give their address even when they collect the order at the store. */
  requireAddress: v.boolean(),
  acceptedPaymentMethods: v.pipe(v.array(choice(paymentMethodTypes)), v.maxLength(10)),

  /** Opening hours. An empty list means that the store is always open. */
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

/** Body of a change to the catalogue. Absent fields keep their stored value. */
export const catalogPatchSchema = v.partial(fields);
export type CatalogPatch = v.InferInput<typeof catalogPatchSchema>;

/** Settings of the store's public web page, where customers see its products and order them. */
export interface CatalogSettings extends v.InferOutput<typeof fields> {
  url: string;
  /** Time at which the domain was found to lead to the catalogue. Null: not yet, or no longer. */
  customDomainVerifiedAt: string | null;
  /** URLs of the product lists that Google and Meta read for ads. Null: the catalogue isn't published. */
  feeds: { google: string; meta: string } | null;
}
export type CatalogTheme = CatalogSettings['theme'];
export type CatalogSort = CatalogSettings['defaultSort'];

export interface BannerUpload {
  /**
   * Banners of the catalogue after the upload. If the catalogue already has the maximum number, the new banner isn't
   * included. The app must then save a list in which the new banner replaces another.
   */
  banners: CatalogBanner[];
  banner: CatalogBanner;
}

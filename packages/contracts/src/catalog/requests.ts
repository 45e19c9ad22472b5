/*
 * Defines which changes to the online catalogue a request may make, and cleans the values on the
 * way. Small field schemas are combined into one object whose fields are all optional. Texts are
 * trimmed or lowercased before their patterns are tested, and an empty domain or tracking ID
 * becomes null.
 */
import * as v from 'valibot';
import { paymentMethodTypes } from '../orders/payments.ts';
import {
  choice,
  colorField,
  integerFrom,
  optionalCentsField,
  optionalEmailField,
  optionalIdField,
  optionalText,
  text,
  trimmedText,
} from '../schema/pieces.ts';
import { catalogSorts, catalogThemes, catalogViews } from './settings.ts';

/**
 * Trimming and lowercasing come first, so " Loja-Bia " passes as "loja-bia". Hyphens may stand
 * inside, but not at either end. Only the form is tested here, not whether the slug is taken or
 * reserved.
 */
export const slugField = v.pipe(
  v.string(),
  v.trim(),
  v.toLowerCase(),
  v.minLength(3, 'Mínimo de 3 caracteres'),
  v.maxLength(48),
  v.regex(/^[a-z0-9][a-z0-9-]*[a-z0-9]$/, 'Use letras minúsculas, números e hífen'),
);

/** "loja.exemplo.com.br": parts of letters and digits with single hyphens between them. */
export const CUSTOM_DOMAIN_PATTERN = /^(?=.{4,253}$)([a-z0-9](-?[a-z0-9])*\.)+[a-z]{2,}$/;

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

/**
 * `v.url` needs a complete URL, so a bare path such as "/foto.png" fails.
 */
const imageAddress = v.pipe(text(1_000), v.url());

/** Leads to a page, with "https:" or without any scheme: a colon is one's end unless a path came before. */
const WEB_LINK_PATTERN = /^(https?:|[^:]*$|[^:]*[/?#])/i;

/**
 * A missing link is tested as empty text, which passes. "/produtos?x=1:2" passes too, because its
 * slash comes before the colon, while "mailto:bia" is refused.
 */
export const catalogBannerSchema = v.object({
  id: v.pipe(v.string(), v.minLength(1), v.maxLength(40)),
  imageUrl: imageAddress,
  mediaId: optionalIdField,
  title: optionalText(80),
  link: v.pipe(
    optionalText(300),
    v.check(
      (link) => WEB_LINK_PATTERN.test(link ?? ''),
      'Use no banner um link que comece com https://',
    ),
  ),
});

/**
 * Needs two digits on both sides: "09:00" passes, "9:00" doesn't.
 */
const timeField = v.pipe(v.string(), v.regex(/^\d{2}:\d{2}$/, 'Horário inválido'));

/**
 * One interval on one weekday. The times aren't compared, so "18:00" to "02:00" is accepted.
 */
export const businessHoursSchema = v.object({
  weekday: integerFrom(0, 6),
  open: timeField,
  close: timeField,
});

/** Fields that are not sent keep what is stored. */
export const catalogPatchSchema = v.partial(
  v.object({
    slug: slugField,
    isPublished: v.boolean(),
    theme: choice(catalogThemes),
    primaryColor: colorField,
    accentColor: colorField,
    logoUrl: v.nullable(imageAddress),
    banners: v.pipe(v.array(catalogBannerSchema), v.maxLength(8)),
    headline: optionalText(120),
    description: optionalText(1_000),
    whatsapp: optionalText(30),
    phone: optionalText(30),
    email: optionalEmailField,
    showAddress: v.boolean(),
    instagram: optionalText(120),
    facebook: optionalText(200),
    tiktok: optionalText(120),
    website: optionalText(200),
    showPrices: v.boolean(),
    showOutOfStock: v.boolean(),
    showSearch: v.boolean(),
    showCategories: v.boolean(),
    showFeatured: v.boolean(),
    defaultView: choice(catalogViews),
    defaultSort: choice(catalogSorts),
    allowOrders: v.boolean(),
    minOrderCents: optionalCentsField,
    orderMessage: optionalText(500),
    requireAddress: v.boolean(),
    acceptedPaymentMethods: v.pipe(v.array(choice(paymentMethodTypes)), v.maxLength(10)),
    businessHours: v.array(businessHoursSchema),
    closedMessage: optionalText(200),
    customDomain: v.nullish(
      v.pipe(
        v.string(),
        v.trim(),
        v.toLowerCase(),
        v.check((value) => value === '' || CUSTOM_DOMAIN_PATTERN.test(value), 'Domínio inválido'),
        v.transform((value) => value || null),
      ),
      null,
    ),
    seoTitle: optionalText(70),
    seoDescription: optionalText(160),
    metaPixelId: patternOrNothing(/^\d{5,20}$/, 'ID do Pixel inválido'),
    gaMeasurementId: patternOrNothing(/^G-[A-Z0-9]{4,15}$/, 'ID do GA4 inválido (G-XXXX)'),
    privacyPolicy: optionalText(20_000),
  }),
);
/**
 * Type before the transforms: `customDomain` may still be "" here, but is null after parsing.
 */
export type CatalogPatch = v.InferInput<typeof catalogPatchSchema>;

/**
 * Looser than `slugField`: a slug of 60 characters passes here but can't be saved.
 */
export const slugQuerySchema = v.object({ slug: trimmedText(100) });

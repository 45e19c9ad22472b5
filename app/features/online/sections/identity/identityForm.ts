/*
 * Turns the stored catalogue into values that form fields can hold, and gives their types. Upper
 * case makes colours comparable: "#0a875d" becomes "#0A875D".
 */
import type { CatalogBanner, CatalogSettings } from '@torvi/contracts';
import type { Form } from '#core/form/useForm.ts';

export const identityOf = ({
  logoUrl,
  banners,
  primaryColor,
  accentColor,
}: Pick<CatalogSettings, 'logoUrl' | 'banners' | 'primaryColor' | 'accentColor'>) => ({
  logoUrl,
  banners: bannerDrafts(banners),
  primaryColor: primaryColor.toUpperCase(),
  accentColor: accentColor.toUpperCase(),
});

/**
 * A title or link of null becomes '', as text inputs need strings. Also used for banners that an
 * upload returns.
 */
export const bannerDrafts = (banners: readonly CatalogBanner[]) =>
  banners.map(({ id, imageUrl, mediaId, title, link }) => ({
    id,
    imageUrl,
    mediaId,
    title: title ?? '',
    link: link ?? '',
  }));

export type IdentityForm = Form<ReturnType<typeof identityOf>>;
export type BannerDraft = ReturnType<typeof identityOf>['banners'][number];

/*
 * Condenses catalogue settings into one line of text per row of the settings list, mostly with a
 * hint at what can be set where nothing is filled in.
 */
import { type CatalogSettings, countLabel, formatPhone } from '@torvi/contracts';
import { summarizeBusinessHours } from '../shared/businessHours.ts';
import { socialHandle } from '../shared/socialHandle.ts';

export const storeDataSummary = ({ whatsapp, businessHours }: CatalogSettings) =>
  [
    whatsapp ? formatPhone(whatsapp) : 'Endereço, telefone e horário',
    summarizeBusinessHours(businessHours),
  ].join(' · ');

export const identitySummary = ({ banners: { length } }: CatalogSettings) =>
  length === 0
    ? 'Logotipo, banners e cores'
    : `Logotipo, ${countLabel(length, 'banner', 'banners')} e cores`;

type SocialLinks = Pick<CatalogSettings, 'instagram' | 'facebook' | 'tiktok' | 'website'>;

export function socialLinksSummary({ instagram, facebook, tiktok, website }: SocialLinks): string {
  const filled = [
    instagram && 'Instagram',
    facebook && 'Facebook',
    tiktok && 'TikTok',
    website && 'site',
  ].filter(Boolean);
  if (filled.length === 0) return 'Instagram, Facebook, TikTok e site';
  // Only a lone Instagram account is shown by its handle. With a website added, `filled` is
  // ['Instagram', 'site'] and the text becomes 'Instagram, site configurados'.
  if (instagram && filled.length === 1) {
    return `@${socialHandle(instagram, 'instagram')} no Instagram`;
  }
  return `${filled.join(', ')} ${filled.length === 1 ? 'configurado' : 'configurados'}`;
}

export function customDomainSummary({ customDomain, customDomainVerifiedAt }: CatalogSettings) {
  if (!customDomain) return 'Use www.sualoja.com.br no lugar do endereço padrão';
  // The domain counts as active once it has a verification date. Until then the row says that DNS
  // is pending.
  return `${customDomain} · ${customDomainVerifiedAt ? 'ativo' : 'aguardando DNS'}`;
}

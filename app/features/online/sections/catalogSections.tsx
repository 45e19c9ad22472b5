/*
 * Maps the name of each settings section in the URL to its title and its component, which is
 * imported separately. `CatalogSectionPage` looks the name up here and uses the title for its own
 * heading while the catalogue loads. The `Record` type makes the compiler demand an entry for each
 * `CatalogSectionName`, so a new name needs a section here too.
 */
import { lateScreen } from '@torvi/ui';
import type { ComponentType } from 'react';
import type { CatalogSectionName } from '#core/navigation/paths.ts';
import { CatalogRouteOutline } from '../page/CatalogOutline.tsx';
import type { CatalogSectionProps } from './CatalogSection.tsx';

interface SectionEntry {
  title: string;
  /**
   * Each section gets a catalogue that has already loaded, so it needn't handle missing data.
   */
  Section: ComponentType<CatalogSectionProps>;
}

/**
 * Runs once per entry when the module loads, so each `Section` stays the same component between
 * renders. Created during a render, it would be a new component each time, and React would discard
 * the state of its form.
 */
const section = (title: string, load: () => Promise<ComponentType<CatalogSectionProps>>) => ({
  title,
  Section: lateScreen(load, <CatalogRouteOutline />),
});

/** Settings sections of the catalogue, by their name in the URL. */
export const catalogSections: Record<CatalogSectionName, SectionEntry> = {
  'dados-da-loja': section(
    'Dados da loja',
    async () => (await import('./storeData/StoreDataSection.tsx')).StoreDataSection,
  ),
  exibicao: section(
    'Opções de exibição',
    async () => (await import('./display/DisplaySection.tsx')).DisplaySection,
  ),
  identificacao: section(
    'Identificação',
    async () => (await import('./identity/IdentitySection.tsx')).IdentitySection,
  ),
  'redes-sociais': section(
    'Redes sociais e outros',
    async () => (await import('./social/SocialSection.tsx')).SocialSection,
  ),
  dominio: section(
    'Domínio próprio',
    async () => (await import('./domain/DomainSection.tsx')).DomainSection,
  ),
  integracoes: section(
    'Integrações',
    async () => (await import('./integrations/IntegrationsSection.tsx')).IntegrationsSection,
  ),
  seo: section('SEO', async () => (await import('./seo/SeoSection.tsx')).SeoSection),
  privacidade: section(
    'Política de privacidade',
    async () => (await import('./privacy/PrivacySection.tsx')).PrivacySection,
  ),
};

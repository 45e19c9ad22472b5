import { entryOf } from '@torvi/contracts';
import { lateScreen } from '@torvi/ui';
import type { ComponentType } from 'react';
import { Navigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { FormOutline, RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useCatalog } from '../api/catalog.ts';
import { NoAccessPage } from '../shared/NoAccessPage.tsx';
import { OnlineLoadError } from '../shared/OnlineLoadError.tsx';
import type { CatalogSectionProps } from './CatalogSection.tsx';

interface SectionEntry {
  title: string;
  Section: ComponentType<CatalogSectionProps>;
}

const section = (title: string, load: () => Promise<ComponentType<CatalogSectionProps>>) => ({
  title,
  Section: lateScreen(load, <RouteSkeleton variant="form" />),
});

/** What the catalogue's pages are called in the address. */
const sections: Record<string, SectionEntry> = {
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

/** A page with the settings of one side of the catalogue. */
export function CatalogSectionPage({ name }: { name: string }) {
  const canManage = usePermission('catalog.manage');
  const catalog = useCatalog(canManage);
  const { company } = useMe();
  const back = useBackTarget(paths.catalog);
  if (!canManage) return <NoAccessPage title="Catálogo Online" />;

  const entry = entryOf(sections, name);
  if (!entry) return <Navigate to={paths.catalog} replace />;

  const { title, Section } = entry;
  // Each store and each section has a form of its own.
  if (catalog.data)
    return <Section key={`${company.id} ${name}`} catalog={catalog.data} title={title} />;
  return (
    <PageScaffold title={title} back={back} width="md">
      {catalog.isError ? <OnlineLoadError onRetry={catalog.refetch} /> : <FormOutline />}
    </PageScaffold>
  );
}

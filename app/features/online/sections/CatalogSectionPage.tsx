/*
 * Resolves a section name from the URL to a settings section and renders it once the catalogue has
 * loaded. Permission is checked first, then the name, then the data, so a user without access
 * learns nothing about which names exist. Until there is data, the page shows the section's title
 * over an outline or an error with a retry.
 */
import { entryOf } from '@torvi/contracts';
import { Navigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { pageOutlines } from '#core/page/RouteSkeleton.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useCatalog } from '../api/catalog.ts';
import { sectionOutline } from '../page/CatalogOutline.tsx';
import { NoAccessPage } from '../shared/NoAccessPage.tsx';
import { OnlineLoadError } from '../shared/OnlineLoadError.tsx';
import { catalogSections } from './catalogSections.tsx';

/** Shows the settings section with this name. If there is none, redirects to the catalogue page. */
export function CatalogSectionPage({ name }: { name: string }) {
  const canManage = usePermission('catalog.manage');
  const catalog = useCatalog(canManage);
  // The hooks stand before the first return, because React needs the same hooks in the same order
  // on each render.
  const back = useBackTarget(paths.catalog);
  if (!canManage) return <NoAccessPage title="Catálogo Online" />;

  const entry = entryOf(catalogSections, name);
  // `replace` drops the unknown address from the history. Otherwise the back button would return
  // to it and be redirected again.
  if (!entry) return <Navigate to={paths.catalog} replace />;

  // Data is tested before the error, so a section that already has data stays on screen, with the
  // user's input, when a later reading fails.
  const { title, Section } = entry;
  // The key makes sure that each section starts with its own form state.
  if (catalog.data) return <Section key={name} catalog={catalog.data} title={title} />;
  const { variant, width } = sectionOutline(name);
  return (
    <PageScaffold title={title} back={back} width={width}>
      {catalog.isError ? (
        <OnlineLoadError error={catalog.error} onRetry={catalog.refetch} />
      ) : (
        pageOutlines[variant]
      )}
    </PageScaffold>
  );
}

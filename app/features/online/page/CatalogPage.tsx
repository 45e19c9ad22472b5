import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { FormOutline } from '#core/page/RouteSkeleton.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useCatalog } from '../api/catalog.ts';
import { NoAccessPage } from '../shared/NoAccessPage.tsx';
import { OnlineLoadError } from '../shared/OnlineLoadError.tsx';
import { stripUrlScheme } from '../shared/stripUrlScheme.ts';

const title = 'Catálogo Online';

/** The state of the store's catalogue, and the way to everything that can be set about it. */
export function CatalogPage() {
  const canManage = usePermission('catalog.manage');
  const { data: catalog, isError, refetch } = useCatalog(canManage);
  if (!canManage) return <NoAccessPage title={title} />;

  return (
    <PageScaffold title={title} width="xl">
      {catalog && <p>{stripUrlScheme(catalog.url)}</p>}
      {!catalog && (isError ? <OnlineLoadError onRetry={refetch} /> : <FormOutline />)}
    </PageScaffold>
  );
}

import { Card, ListGroup, ListSkeleton, Skeleton } from '@torvi/ui';
import { useParams } from 'react-router';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { PanelGround } from './PanelGround.tsx';
import { isCatalogPage } from './useCatalogSheet.ts';

/** The frame of the catalogue's page, whatever is in it. */
export const catalogFrame = { title: 'Catálogo Online', width: 'xl', bleed: true } as const;

/** Settings on the left, the preview beside them where there is room. */
export const catalogColumns =
  'grid grid-cols-1 items-start gap-5 lg:grid-cols-[minmax(0,1fr)_18rem] lg:px-6 lg:pt-6 xl:grid-cols-[minmax(0,1fr)_20rem]';

/** The catalogue's page until its settings are there. */
export function CatalogOutline() {
  const { catalog } = useMe();
  return (
    <div role="status" aria-label="Carregando" className={catalogColumns}>
      <div className="grid grid-cols-1 gap-4">
        <PanelGround isPublished={catalog?.isPublished ?? false}>
          <div className="grid h-31 content-center gap-4">
            <Skeleton className="h-4 w-40" />
            <Skeleton className="h-7 w-3/5" />
            <Skeleton className="h-4 w-64 max-w-full" />
          </div>
        </PanelGround>
        <div className="grid grid-cols-1 gap-4 max-lg:px-3">
          <ListGroup inset>
            <ListSkeleton rows={6} />
          </ListGroup>
        </div>
      </div>
      <Card className="grid h-96 place-items-center max-lg:hidden">
        <Skeleton className="h-80 w-42 rounded-3xl" />
      </Card>
    </div>
  );
}

/** What a section's page looks like until it is there. One of them has a preview beside its form. */
export const sectionOutline = (name: string | undefined) =>
  name === 'identificacao'
    ? ({ variant: 'formWithAside', width: 'xl' } as const)
    : ({ variant: 'form', width: 'md' } as const);

/** What an address of the catalogue shows while its code is on its way. */
export function CatalogRouteOutline() {
  const { secao: name } = useParams();
  if (!isCatalogPage(name)) return <RouteSkeleton {...sectionOutline(name)} />;
  return (
    <PageScaffold {...catalogFrame}>
      <CatalogOutline />
    </PageScaffold>
  );
}

import { Card, ListGroup, ListSkeleton, Skeleton } from '@torvi/ui';
import { useParams } from 'react-router';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { PanelGround } from './PanelGround.tsx';
import { isMainPageOrSheet } from './useCatalogSheet.ts';

/** Title and layout of the catalogue page, which its skeleton shares. */
export const catalogFrame = { title: 'Catálogo Online', width: 'xl', bleed: true } as const;

/** Grid classes: settings on the left and, on wide screens, the preview on the right. */
export const catalogColumns =
  'grid grid-cols-1 items-start gap-5 lg:grid-cols-[minmax(0,1fr)_18rem] lg:px-6 lg:pt-6 xl:grid-cols-[minmax(0,1fr)_20rem]';

/** Shows a skeleton of the catalogue page while its settings load. */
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

/** Returns the skeleton layout for a settings section. Only "identificacao" has a preview beside its form. */
export const sectionOutline = (name: string | undefined) =>
  name === 'identificacao'
    ? ({ variant: 'formWithAside', width: 'xl' } as const)
    : ({ variant: 'form', width: 'md' } as const);

/** Shows the skeleton that matches the URL while the code of a catalogue page loads. */
export function CatalogRouteOutline() {
  const { secao: name } = useParams();
  if (!isMainPageOrSheet(name)) return <RouteSkeleton {...sectionOutline(name)} />;
  return (
    <PageScaffold {...catalogFrame}>
      <CatalogOutline />
    </PageScaffold>
  );
}

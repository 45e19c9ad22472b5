import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const onlineRoutes: RouteModule = {
  routes: [
    screen(
      'catalogo/:secao?',
      async () => (await import('./page/CatalogRoute.tsx')).CatalogRoute,
      <RouteSkeleton variant="form" />,
    ),
  ],
};

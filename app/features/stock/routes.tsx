/*
 * Registers the 'estoque' screen. Its page module is imported on demand, and a dashboard skeleton
 * is passed as the placeholder.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const stockRoutes: RouteModule = {
  routes: [
    screen(
      'estoque',
      async () => (await import('./overview/StockOverviewPage.tsx')).StockOverviewPage,
      <RouteSkeleton variant="dashboard" />,
    ),
  ],
};

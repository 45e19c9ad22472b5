/*
 * Registers the statistics page, whose code is loaded on demand while a dashboard skeleton serves
 * as the placeholder.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const statisticsRoutes: RouteModule = {
  routes: [
    screen(
      'estatisticas',
      async () => (await import('./StatsPage.tsx')).StatsPage,
      <RouteSkeleton variant="dashboard" />,
    ),
  ],
};

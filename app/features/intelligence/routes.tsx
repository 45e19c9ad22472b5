/*
 * Registers the `inteligencia` route; the page's code is imported only when the loader runs, with
 * a dashboard skeleton as placeholder.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const intelligenceRoutes: RouteModule = {
  routes: [
    screen(
      'inteligencia',
      async () => (await import('./IntelligencePage.tsx')).IntelligencePage,
      <RouteSkeleton variant="dashboard" />,
    ),
  ],
};

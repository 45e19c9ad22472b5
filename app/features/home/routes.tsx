import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const homeRoutes: RouteModule = {
  routes: [
    screen(
      'inicio',
      async () => (await import('./HomePage.tsx')).HomePage,
      <RouteSkeleton variant="dashboard" />,
    ),
  ],
};

import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const teamRoutes: RouteModule = {
  routes: [
    screen(
      'usuarios',
      async () => (await import('./list/TeamPage.tsx')).TeamPage,
      <RouteSkeleton width="md" />,
    ),
    screen(
      'usuarios/:id',
      async () => (await import('./member/MemberPage.tsx')).MemberPage,
      <RouteSkeleton variant="form" />,
    ),
  ],
};

/*
 * Registers the supplier list under its path and imports the page on demand, with a skeleton as
 * placeholder.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const suppliersRoutes: RouteModule = {
  routes: [
    screen(
      'estoque/fornecedores',
      async () => (await import('./list/SuppliersPage.tsx')).SuppliersPage,
      <RouteSkeleton />,
    ),
  ],
};

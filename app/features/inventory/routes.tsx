/*
 * Maps the list of stock counts and the page of a single count to their addresses, with dynamic
 * imports that keep both out of the initial bundle.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const inventoryRoutes: RouteModule = {
  routes: [
    screen(
      'estoque/inventarios',
      async () => (await import('./list/InventoryListPage.tsx')).InventoryListPage,
      <RouteSkeleton />,
    ),
    screen(
      'estoque/inventarios/:id',
      async () => (await import('./count/InventoryCountPage.tsx')).InventoryCountPage,
      <RouteSkeleton width="lg" />,
    ),
  ],
};

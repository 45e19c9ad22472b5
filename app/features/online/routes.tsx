/*
 * Declares the routes of the catalogue and its coupons, each page loaded by its own dynamic
 * import. The optional `:secao?` lets one route serve the catalogue page, its sheets and its
 * settings sections, and two coupon paths share one form page.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { CatalogRouteOutline } from './page/CatalogOutline.tsx';

export const onlineRoutes: RouteModule = {
  routes: [
    screen(
      'catalogo/:secao?',
      async () => (await import('./page/CatalogRoute.tsx')).CatalogRoute,
      <CatalogRouteOutline />,
    ),
    screen(
      'cupons',
      async () => (await import('./coupons/list/CouponsPage.tsx')).CouponsPage,
      <RouteSkeleton />,
    ),
    ...['cupons/novo', 'cupons/:id'].map((path) =>
      screen(
        path,
        async () => (await import('./coupons/form/CouponFormPage.tsx')).CouponFormPage,
        <RouteSkeleton variant="formWithAside" />,
      ),
    ),
  ],
};

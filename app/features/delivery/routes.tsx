/*
 * Registers the shipping settings screen, whose page module is imported on demand, with a
 * form-shaped skeleton as its placeholder.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const deliveryRoutes: RouteModule = {
  routes: [
    screen(
      'configuracoes/frete',
      async () => (await import('./page/ShippingPage.tsx')).ShippingPage,
      <RouteSkeleton variant="formWithAside" />,
    ),
  ],
};

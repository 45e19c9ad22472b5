import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const paymentsRoutes: RouteModule = {
  routes: [
    screen(
      'configuracoes/pagamentos-online',
      async () => (await import('./online/OnlinePaymentsPage.tsx')).OnlinePaymentsPage,
      <RouteSkeleton variant="form" width="lg" />,
    ),
  ],
};

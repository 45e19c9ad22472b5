import { Navigate, type RouteObject } from 'react-router';
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { ordersRoutes } from '#features/orders/routes.tsx';
import { posRoutes } from '#features/pos/routes.tsx';
import { productsRoutes } from '#features/products/routes.tsx';
import { AppShell } from '../frame/AppShell.tsx';
import { SessionGate } from '../session/SessionGate.tsx';
import { RouteErrorPage } from './RouteErrorPage.tsx';
import { redirects } from './redirects.tsx';
import { fullscreenToCome, screensToCome } from './screensToCome.tsx';

/** The addresses of every area. */
const areas: RouteModule[] = [
  {
    routes: [
      screen(
        'ajuda',
        async () => (await import('../help/HelpPage.tsx')).HelpPage,
        <RouteSkeleton />,
      ),
      screen(
        'notificacoes',
        async () => (await import('../notifications/NotificationsPage.tsx')).NotificationsPage,
        <RouteSkeleton />,
      ),
    ],
  },
  posRoutes,
  productsRoutes,
  ordersRoutes,
  { routes: [...screensToCome, ...redirects], fullscreenRoutes: fullscreenToCome },
];

export const signedInRoutes: RouteObject[] = [
  {
    element: <SessionGate />,
    children: [
      ...areas.flatMap((area) => area.fullscreenRoutes ?? []),
      {
        element: <AppShell />,
        errorElement: <RouteErrorPage />,
        children: areas.flatMap((area) => area.routes),
      },
    ],
  },
  { path: '*', element: <Navigate to="/inicio" replace /> },
];

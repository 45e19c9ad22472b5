import { Navigate, type RouteObject, useLocation, useRoutes } from 'react-router';
import { withTimeout } from '#core/browser/withTimeout.ts';
import { paths } from '#core/navigation/paths.ts';
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';
import { accountRoutes } from '#features/account/routes.tsx';
import { customersRoutes } from '#features/customers/routes.tsx';
import { deliveryRoutes } from '#features/delivery/routes.tsx';
import { financeRoutes } from '#features/finance/routes.tsx';
import { homeRoutes } from '#features/home/routes.tsx';
import { intelligenceRoutes } from '#features/intelligence/routes.tsx';
import { inventoryRoutes } from '#features/inventory/routes.tsx';
import { onlineRoutes } from '#features/online/routes.tsx';
import { ordersRoutes } from '#features/orders/routes.tsx';
import { paymentsRoutes } from '#features/payments/routes.tsx';
import { useOutboxStore } from '#features/pos/outbox/useOutboxStore.ts';
import { posRoutes } from '#features/pos/routes.tsx';
import { productsRoutes } from '#features/products/routes.tsx';
import { purchasesRoutes } from '#features/purchases/routes.tsx';
import { settingsRoutes } from '#features/settings/routes.tsx';
import { statisticsRoutes } from '#features/statistics/routes.tsx';
import { stockRoutes } from '#features/stock/routes.tsx';
import { suppliersRoutes } from '#features/suppliers/routes.tsx';
import { teamRoutes } from '#features/team/routes.tsx';
import { AppShell } from '../frame/AppShell.tsx';
import { SessionGate } from '../session/SessionGate.tsx';
import { ErrorBoundary } from './ErrorBoundary.tsx';
import { FailedScreen } from './FailedScreen.tsx';
import { redirects } from './redirects.tsx';

const areas: RouteModule[] = [
  {
    routes: [
      screen(
        'ajuda',
        async () => (await import('../help/HelpPage.tsx')).HelpPage,
        <RouteSkeleton width="lg" />,
      ),
      screen(
        'notificacoes',
        async () => (await import('../notifications/NotificationsPage.tsx')).NotificationsPage,
        <RouteSkeleton width="md" />,
      ),
    ],
  },
  homeRoutes,
  posRoutes,
  productsRoutes,
  ordersRoutes,
  customersRoutes,
  stockRoutes,
  purchasesRoutes,
  inventoryRoutes,
  financeRoutes,
  statisticsRoutes,
  intelligenceRoutes,
  suppliersRoutes,
  onlineRoutes,
  deliveryRoutes,
  paymentsRoutes,
  settingsRoutes,
  teamRoutes,
  accountRoutes,
  { routes: redirects },
];

const fullscreenRoutes = areas.flatMap((area) => area.fullscreenRoutes ?? []);
const framedRoutes = areas.flatMap((area) => area.routes).map(withinFrame);

/**
 * Returns the routes that have the same first segment as the path. Matching a path against all routes would take longer
 * on an old phone than opening the page.
 */
export function areaRoutes(pathname: string): RouteObject[] {
  const area = pathname.split('/')[1]?.toLowerCase();
  const isNear = ({ path }: RouteObject) => path?.split('/')[0] === area;
  return [
    {
      element: <SessionGate />,
      children: [
        ...fullscreenRoutes.filter(isNear),
        { element: <AppShell />, children: framedRoutes.filter(isNear) },
      ],
    },
    { path: '*', element: <Navigate to={paths.home} replace /> },
  ];
}

/**
 * Loads the sales that are saved on the device. No screen may appear before it is known whether the last sale was
 * completed, or somebody might charge it again. Gives up after 3 seconds.
 */
export const loadOutbox = () =>
  withTimeout(useOutboxStore.getState().load()).catch(() => undefined);

export const SignedInApp = () => useRoutes(areaRoutes(useLocation().pathname));

/**
 * Prepares a route for display inside the app's frame. Another screen fades in, but the same screen with another record
 * doesn't. If the screen fails, the frame stays.
 */
function withinFrame(route: RouteObject): RouteObject {
  const element = (
    <div key={route.path} className="animate-appear motion-reduce:animate-none">
      <ErrorBoundary instead={(onRetry) => <FailedScreen onRetry={onRetry} />}>
        {route.element}
      </ErrorBoundary>
    </div>
  );
  return { ...route, element };
}

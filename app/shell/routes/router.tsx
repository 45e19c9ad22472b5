import { PageLoader } from '@torvi/ui';
import { useEffect } from 'react';
import {
  createBrowserRouter,
  Navigate,
  Outlet,
  type RouteObject,
  ScrollRestoration,
  useLocation,
} from 'react-router';
import { siteOrigin } from '#core/platform/settings.ts';
import { clientType } from '#core/platform/shells.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { GuestOnly } from '#core/session/GuestOnly.tsx';
import { SessionGate } from '../session/SessionGate.tsx';
import { LoginPage } from '../signIn/LoginPage.tsx';
import { RouteErrorPage } from './RouteErrorPage.tsx';
import { publicScreensToCome, screensToCome } from './screensToCome.tsx';

const publicRoutes: RouteObject[] = [
  // Where every first visit starts, so it travels with the app's first script.
  {
    path: 'entrar',
    element: (
      <GuestOnly>
        <LoginPage />
      </GuestOnly>
    ),
  },
  ...publicScreensToCome,
];

export function createRouter() {
  return createBrowserRouter([
    {
      path: '/',
      element: <Root />,
      errorElement: <RouteErrorPage />,
      children: [
        { index: true, element: <IndexPage /> },
        ...publicRoutes,
        { element: <SessionGate />, children: screensToCome },
        { path: '*', element: <Navigate to="/inicio" replace /> },
      ],
    },
  ]);
}

function Root() {
  return (
    <>
      <ScrollRestoration getKey={({ pathname }) => pathname} />
      <Outlet />
    </>
  );
}

/** Visitors in a browser are shown the public site, where there is one; everyone else the app. */
function IndexPage() {
  const { me, isLoading } = useAuth();
  const hasSite = siteOrigin !== '' && siteOrigin !== location.origin && clientType === 'web';
  if (me) return <Navigate to="/inicio" replace />;
  if (!hasSite) return <Navigate to="/entrar" replace />;
  return isLoading ? <PageLoader /> : <LeaveForSite />;
}

function LeaveForSite() {
  useEffect(() => location.replace(`${siteOrigin}/`), []);
  return <PageLoader />;
}

/** Redirects that keep what follows the path. */
export function RedirectWithSearch({ to }: { to: string }) {
  const { search, hash } = useLocation();
  return <Navigate to={{ pathname: to, search, hash }} replace />;
}

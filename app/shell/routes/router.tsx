import { PageLoader } from '@torvi/ui';
import { useEffect } from 'react';
import { createBrowserRouter, Navigate, Outlet, ScrollRestoration } from 'react-router';
import { siteOrigin } from '#core/platform/settings.ts';
import { clientType } from '#core/platform/shells.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { signInRoutes } from '../signIn/routes.tsx';
import { RouteErrorPage } from './RouteErrorPage.tsx';
import { publicScreensToCome } from './screensToCome.tsx';
import { signedInRoutes } from './signedInRoutes.tsx';

export function createRouter() {
  return createBrowserRouter([
    {
      path: '/',
      element: <Root />,
      errorElement: <RouteErrorPage />,
      children: [
        { index: true, element: <IndexPage /> },
        signInRoutes,
        ...publicScreensToCome,
        signedInRoutes,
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

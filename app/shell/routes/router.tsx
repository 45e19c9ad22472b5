import { PageLoader } from '@torvi/ui';
import { useEffect } from 'react';
import {
  createBrowserRouter,
  matchRoutes,
  Navigate,
  Outlet,
  type PatchRoutesOnNavigationFunction,
  ScrollRestoration,
} from 'react-router';
import { loadScreen } from '#core/navigation/screen.tsx';
import { siteOrigin } from '#core/platform/settings.ts';
import { clientType } from '#core/platform/shells.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { BootScreen } from '../session/BootScreen.tsx';
import { signInRoutes } from '../signIn/routes.tsx';
import { RouteErrorPage } from './RouteErrorPage.tsx';
import { toCome } from './toCome.tsx';

const rootId = 'root';

export function createRouter() {
  const routes = [
    {
      id: rootId,
      path: '/',
      element: <Root />,
      errorElement: <RouteErrorPage />,
      hydrateFallbackElement: <BootScreen />,
      children: [
        { index: true, element: <IndexPage /> },
        signInRoutes,
        ...toCome('termos privacidade'),
      ],
    },
  ];
  return createBrowserRouter(routes, { patchRoutesOnNavigation: addSignedInRoutes() });
}

/** The signed-in app arrives at the first address that needs it: who signs in waits for less. */
function addSignedInRoutes(): PatchRoutesOnNavigationFunction {
  let isAdded = false;
  return async ({ path, patch }) => {
    // Addresses with a variable part are asked about again, as there might be a better match.
    if (isAdded || path.startsWith('/convite/')) return;
    const { signedInRoutes } = await import('./signedInRoutes.tsx');
    // The screen's code comes while the session is still being read.
    const screen = matchRoutes(signedInRoutes, path)?.at(-1)?.route;
    if (screen) loadScreen(screen);
    if (!isAdded) patch(rootId, signedInRoutes);
    isAdded = true;
  };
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

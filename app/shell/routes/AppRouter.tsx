import { lateScreen, PageLoader } from '@torvi/ui';
import { useEffect, useSyncExternalStore } from 'react';
import { matchRoutes, Navigate, type RouteObject, Router, useRoutes } from 'react-router';
import { waitBriefly } from '#core/browser/waitBriefly.ts';
import { createAppHistory } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { loadScreen } from '#core/navigation/screen.tsx';
import { siteOrigin } from '#core/platform/settings.ts';
import { clientType } from '#core/platform/shells.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { legalRoutes } from '#features/legal/routes.tsx';
import { BootScreen } from '../session/BootScreen.tsx';
import { signInRoutes } from '../signIn/routes.tsx';
import { ErrorBoundary } from './ErrorBoundary.tsx';
import { RouteErrorPage } from './RouteErrorPage.tsx';
import { useScrollMemory } from './useScrollMemory.ts';

/**
 * The signed-in app arrives at the first address that needs it: who signs in waits for less. Where its screen is
 * on the device both are drawn at once.
 */
const SignedInApp = lateScreen(
  async () => {
    const code = await import('./SignedInApp.tsx');
    await Promise.all([
      code.openOutbox(),
      waitBriefly(loadScreenOf(code.routesAt(location.pathname))),
    ]);
    return code.SignedInApp;
  },
  <BootScreen />,
);

export const routes: RouteObject[] = [
  { index: true, element: <IndexPage /> },
  signInRoutes,
  ...legalRoutes,
  { path: '*', element: <SignedInApp />, handle: SignedInApp.load },
];

/** Fetches the code that the page's address needs. */
export const loadFirstScreen = () => loadScreenOf(routes);

async function loadScreenOf(table: RouteObject[]) {
  const screen = matchRoutes(table, location.pathname)?.at(-1);
  if (screen) await loadScreen(screen.route);
}

const history = createAppHistory();

/**
 * Draws the screen of each address. The library's own router for browsers weighs as much as three large
 * screens, for the sake of data that this app loads elsewhere.
 */
export function AppRouter() {
  const move = useSyncExternalStore(history.subscribe, history.last);
  useScrollMemory(history, move);

  return (
    <Router navigator={history} location={move.location} navigationType={move.type}>
      <ErrorBoundary>
        <Screens />
      </ErrorBoundary>
    </Router>
  );
}

const Screens = () => useRoutes(routes) ?? <RouteErrorPage isMissing />;

/** Visitors in a browser are shown the public site, where there is one; everyone else the app. */
function IndexPage() {
  const { me, isLoading } = useAuth();
  const hasSite = siteOrigin !== '' && siteOrigin !== location.origin && clientType === 'web';
  if (me) return <Navigate to={paths.home} replace />;
  if (!hasSite) return <Navigate to={paths.login} replace />;
  return isLoading ? <PageLoader /> : <LeaveForSite />;
}

function LeaveForSite() {
  useEffect(() => location.replace(`${siteOrigin}/`), []);
  return <PageLoader />;
}

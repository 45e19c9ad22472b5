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
 * Loads the signed-in app only when a URL needs it, so that the sign-in pages open faster. Also waits briefly for the
 * code of the first screen, so that the app doesn't appear without a screen.
 */
const SignedInApp = lateScreen(
  async () => {
    const code = await import('./SignedInApp.tsx');
    await Promise.all([
      code.loadOutbox(),
      waitBriefly(loadScreenOf(code.areaRoutes(location.pathname))),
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

export const loadFirstScreen = () => loadScreenOf(routes);

async function loadScreenOf(table: RouteObject[]) {
  const screen = matchRoutes(table, location.pathname)?.at(-1);
  if (screen) await loadScreen(screen.route);
}

const history = createAppHistory();

/**
 * Shows the screen for the current URL. React Router's own browser router isn't used, because it contains much code for
 * loading data, which this app doesn't need.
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

/**
 * Redirects visitors of `/`: signed-in users to the home page, others to the public website if there is one, or else to
 * the sign-in page.
 */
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

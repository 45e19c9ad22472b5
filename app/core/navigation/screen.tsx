import { lateScreen, PageLoader } from '@torvi/ui';
import type { ComponentType, ReactNode } from 'react';
import type { RouteObject } from 'react-router';

/** Routes of one area. `fullscreenRoutes` are shown without the app's menu and toolbar. */
export interface RouteModule {
  routes: RouteObject[];
  fullscreenRoutes?: RouteObject[];
}

/** Creates a route whose screen is loaded when the user first opens it. The placeholder is shown meanwhile. */
export function screen(
  path: string,
  load: () => Promise<ComponentType>,
  placeholder: ReactNode = <PageLoader />,
): RouteObject {
  const Screen = lateScreen(load, placeholder);
  return { path, element: <Screen />, handle: Screen.load };
}

/**
 * Loads the code of a matched route before the route is rendered. A failure is ignored here, because rendering the
 * screen will show it.
 */
export async function loadScreen({ handle }: { handle?: unknown }) {
  if (typeof handle === 'function') await Promise.resolve(handle()).catch(() => {});
}

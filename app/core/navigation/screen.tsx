import { lateScreen, PageLoader } from '@torvi/ui';
import type { ComponentType, ReactNode } from 'react';
import type { RouteObject } from 'react-router';

/** The addresses of one area. Fullscreen routes are drawn without the shell around them. */
export interface RouteModule {
  routes: RouteObject[];
  fullscreenRoutes?: RouteObject[];
}

/** A screen that is fetched when it is first opened, behind its own placeholder. */
export function screen(
  path: string,
  load: () => Promise<ComponentType>,
  placeholder: ReactNode = <PageLoader />,
): RouteObject {
  const Screen = lateScreen(load, placeholder);
  return { path, element: <Screen />, handle: Screen.load };
}

/** Fetches the code of a matched screen before it can be drawn. A failure is told when it is. */
export async function loadScreen({ handle }: { handle?: unknown }) {
  if (typeof handle === 'function') await Promise.resolve(handle()).catch(() => {});
}

import { PageLoader } from '@torvi/ui';
import { type ComponentType, lazy, type ReactNode, Suspense } from 'react';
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
  let loading: Promise<ComponentType> | undefined;
  const loadOnce = () => {
    loading ??= load();
    return loading;
  };
  const Screen = lazy(async () => ({ default: await loadOnce() }));
  // Without its own key React would keep the previous screen instead of showing the placeholder.
  const element = (
    <Suspense key={path} fallback={placeholder}>
      <Screen />
    </Suspense>
  );
  return { id: path, path, element, handle: loadOnce };
}

/** Fetches the code of a matched screen before it can be drawn. A failure is told when it is. */
export function loadScreen({ handle }: { handle?: unknown }) {
  if (typeof handle === 'function') Promise.resolve(handle()).catch(() => {});
}

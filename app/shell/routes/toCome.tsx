import type { RouteObject } from 'react-router';
import { screen } from '#core/navigation/screen.tsx';

/** The screens at these addresses are not built yet. */
export const toCome = (paths: string): RouteObject[] =>
  paths
    .trim()
    .split(/\s+/)
    .map((path) =>
      screen(path, async () => (await import('./UnderConstructionPage.tsx')).UnderConstructionPage),
    );

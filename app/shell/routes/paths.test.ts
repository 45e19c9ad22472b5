// @vitest-environment happy-dom
import { matchRoutes } from 'react-router';
import { expect, test } from 'vitest';
import { paths } from '#core/navigation/paths.ts';
import { routes } from './AppRouter.tsx';
import { areaRoutes } from './SignedInApp.tsx';

test.each(Object.entries(paths))('%s leads to a screen of its own', (_, path) => {
  const address = typeof path === 'string' ? path : (path as (id: string) => string)('a/b');
  const pathname = new URL(address, location.origin).pathname;
  const found = [routes, areaRoutes(pathname)].map((table) => matchRoutes(table, pathname)?.at(-1));

  const screen = found.find((match) => match && !match.route.path?.includes('*'));
  expect(screen).toBeDefined();
  if (typeof path === 'function') expect(Object.values(screen?.params ?? {})).toEqual(['a/b']);
});

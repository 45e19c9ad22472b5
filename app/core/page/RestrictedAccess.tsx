import { lateScreen } from '@torvi/ui';

/** Hardly anybody sees it, so it comes when it is needed, with the names of all rights. */
export const RestrictedAccess = lateScreen(
  async () => (await import('./MissingPermission.tsx')).MissingPermission,
);

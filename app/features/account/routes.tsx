/*
 * Defines the security and privacy screens of the settings; each page sits behind a dynamic import
 * and has a form skeleton as its placeholder.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const accountRoutes: RouteModule = {
  routes: [
    screen(
      'configuracoes/seguranca',
      async () => (await import('./security/SecurityPage.tsx')).SecurityPage,
      <RouteSkeleton variant="form" />,
    ),
    screen(
      'configuracoes/privacidade',
      async () => (await import('./privacy/PrivacyPage.tsx')).PrivacyPage,
      <RouteSkeleton variant="form" />,
    ),
  ],
};

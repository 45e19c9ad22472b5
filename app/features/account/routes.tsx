import { type RouteModule, screen } from '#core/navigation/screen.tsx';

export const accountRoutes: RouteModule = {
  routes: [
    screen(
      'configuracoes/seguranca',
      async () => (await import('./security/SecurityPage.tsx')).SecurityPage,
    ),
    screen(
      'configuracoes/privacidade',
      async () => (await import('./privacy/PrivacyPage.tsx')).PrivacyPage,
    ),
  ],
};

import { type RouteModule, screen } from '#core/navigation/screen.tsx';

export const settingsRoutes: RouteModule = {
  routes: [
    screen(
      'configuracoes/geral',
      async () => (await import('./general/GeneralSettingsPage.tsx')).GeneralSettingsPage,
    ),
    screen(
      'configuracoes/atividades',
      async () => (await import('./activity/ActivityPage.tsx')).ActivityPage,
    ),
  ],
};

/*
 * Maps the paths of the settings area to their pages. Each entry gives screen a path, a function
 * that imports the page, and a skeleton as its third argument. Because the imports are dynamic and
 * sit inside functions, a page's code isn't loaded along with this list, only when its function is
 * called.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

/**
 * Each loader picks a named export from its module, so renaming a page component means changing it
 * here as well. The skeleton's variant or width should resemble the page it stands for, or the
 * layout jumps when the page replaces it: the receipt page, for one, has a preview beside its form
 * and uses "formWithAside".
 */
export const settingsRoutes: RouteModule = {
  routes: [
    screen(
      'configuracoes',
      async () => (await import('./hub/SettingsHome.tsx')).SettingsHome,
      <RouteSkeleton />,
    ),
    screen(
      'configuracoes/geral',
      async () => (await import('./general/GeneralSettingsPage.tsx')).GeneralSettingsPage,
      <RouteSkeleton variant="form" />,
    ),
    screen(
      'configuracoes/loja',
      async () => (await import('./store/StoreSettingsPage.tsx')).StoreSettingsPage,
      <RouteSkeleton variant="form" />,
    ),
    screen(
      'configuracoes/recibo',
      async () => (await import('./receipt/ReceiptSettingsPage.tsx')).ReceiptSettingsPage,
      <RouteSkeleton variant="formWithAside" />,
    ),
    screen(
      'configuracoes/vendas',
      async () => (await import('./sales/SalesSettingsPage.tsx')).SalesSettingsPage,
      <RouteSkeleton variant="form" />,
    ),
    screen(
      'configuracoes/produtos',
      async () => (await import('./products/ProductSettingsPage.tsx')).ProductSettingsPage,
      <RouteSkeleton variant="form" />,
    ),
    screen(
      'configuracoes/pagamentos',
      async () => (await import('./payment/PaymentSettingsPage.tsx')).PaymentSettingsPage,
      <RouteSkeleton variant="form" />,
    ),
    screen(
      'configuracoes/precos',
      async () => (await import('./pricing/PriceSettingsPage.tsx')).PriceSettingsPage,
      <RouteSkeleton variant="formWithAside" />,
    ),
    screen(
      'configuracoes/integracoes',
      async () => (await import('./integrations/IntegrationsPage.tsx')).IntegrationsPage,
      <RouteSkeleton width="md" />,
    ),
    screen(
      'configuracoes/exportar',
      async () => (await import('./exports/ExportsPage.tsx')).ExportsPage,
      <RouteSkeleton width="md" />,
    ),
    screen(
      'configuracoes/atividades',
      async () => (await import('./activity/ActivityPage.tsx')).ActivityPage,
      <RouteSkeleton width="lg" />,
    ),
  ],
};

import { type RouteModule, screen } from '#core/navigation/screen.tsx';

export const settingsRoutes: RouteModule = {
  routes: [
    screen('configuracoes', async () => (await import('./hub/SettingsHome.tsx')).SettingsHome),
    screen(
      'configuracoes/geral',
      async () => (await import('./general/GeneralSettingsPage.tsx')).GeneralSettingsPage,
    ),
    screen(
      'configuracoes/loja',
      async () => (await import('./store/StoreSettingsPage.tsx')).StoreSettingsPage,
    ),
    screen(
      'configuracoes/recibo',
      async () => (await import('./receipt/ReceiptSettingsPage.tsx')).ReceiptSettingsPage,
    ),
    screen(
      'configuracoes/vendas',
      async () => (await import('./sales/SalesSettingsPage.tsx')).SalesSettingsPage,
    ),
    screen(
      'configuracoes/produtos',
      async () => (await import('./products/ProductSettingsPage.tsx')).ProductSettingsPage,
    ),
    screen(
      'configuracoes/pagamentos',
      async () => (await import('./payment/PaymentSettingsPage.tsx')).PaymentSettingsPage,
    ),
    screen(
      'configuracoes/precos',
      async () => (await import('./pricing/PriceSettingsPage.tsx')).PriceSettingsPage,
    ),
    screen(
      'configuracoes/exportar',
      async () => (await import('./exports/ExportsPage.tsx')).ExportsPage,
    ),
    screen(
      'configuracoes/atividades',
      async () => (await import('./activity/ActivityPage.tsx')).ActivityPage,
    ),
  ],
};

/*
 * Declares the order screens, each loading its page through a dynamic import to keep it out of the
 * initial bundle. The receipt is listed apart, under the fullscreen routes. React Router ranks
 * fixed segments above parameters, so `pedidos/cobrancas` isn't taken for an order id.
 */
import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { RouteSkeleton } from '#core/page/RouteSkeleton.tsx';

export const ordersRoutes: RouteModule = {
  routes: [
    screen(
      'pedidos',
      async () => (await import('./board/OrdersPage.tsx')).OrdersPage,
      <RouteSkeleton />,
    ),
    screen(
      'historico',
      async () => (await import('./history/SalesHistoryPage.tsx')).SalesHistoryPage,
      <RouteSkeleton />,
    ),
    screen(
      'pedidos/cobrancas',
      async () => (await import('./charges/ChargesPage.tsx')).ChargesPage,
      <RouteSkeleton />,
    ),
    screen('pedidos/:id', async () => (await import('./order/OrderPage.tsx')).OrderPage),
  ],
  fullscreenRoutes: [
    screen('recibo/:id', async () => (await import('./receipt/ReceiptPage.tsx')).ReceiptPage),
  ],
};

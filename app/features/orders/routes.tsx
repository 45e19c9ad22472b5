import { type RouteModule, screen } from '#core/navigation/screen.tsx';

export const ordersRoutes: RouteModule = {
  routes: [screen('pedidos/:id', async () => (await import('./order/OrderPage.tsx')).OrderPage)],
  fullscreenRoutes: [
    screen('recibo/:id', async () => (await import('./receipt/ReceiptPage.tsx')).ReceiptPage),
  ],
};

import { type RouteModule, screen } from '#core/navigation/screen.tsx';

export const ordersRoutes: RouteModule = {
  routes: [],
  fullscreenRoutes: [
    screen('recibo/:id', async () => (await import('./receipt/ReceiptPage.tsx')).ReceiptPage),
  ],
};

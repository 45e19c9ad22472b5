import { type RouteModule, screen } from '#core/navigation/screen.tsx';

export const paymentRoute = screen(
  'vender/pagamento',
  async () => (await import('./payment/PaymentScreen.tsx')).PaymentScreen,
);
export const successRoute = screen(
  'vender/concluido/:id',
  async () => (await import('./done/SuccessPage.tsx')).SuccessPage,
);

export const posRoutes: RouteModule = {
  routes: [
    // The cart's address belongs to the same screen, which stays as it is while the cart opens.
    screen('vender/carrinho?', async () => (await import('./sell/SellPage.tsx')).SellPage),
  ],
  fullscreenRoutes: [paymentRoute, successRoute],
};

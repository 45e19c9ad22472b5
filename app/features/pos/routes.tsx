import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { paymentRoute, successRoute } from './saleRoutes.ts';

export const posRoutes: RouteModule = {
  routes: [
    // The cart's address belongs to the same screen, which stays as it is while the cart opens.
    screen('vender/carrinho?', async () => (await import('./sell/SellPage.tsx')).SellPage),
  ],
  fullscreenRoutes: [paymentRoute, successRoute],
};

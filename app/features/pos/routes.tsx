import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { paymentRoute, successRoute } from './saleRoutes.ts';

export const posRoutes: RouteModule = {
  routes: [
    // The optional `carrinho` segment belongs to the same route, so the screen isn't remounted when the cart opens.
    screen('vender/carrinho?', async () => (await import('./sell/SellPage.tsx')).SellPage),
  ],
  fullscreenRoutes: [paymentRoute, successRoute],
};

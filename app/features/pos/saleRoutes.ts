import { screen } from '#core/navigation/screen.tsx';

/* What follows the cart: the counter fetches these screens beforehand. */
export const paymentRoute = screen(
  'vender/pagamento',
  async () => (await import('./payment/PaymentScreen.tsx')).PaymentScreen,
);
export const successRoute = screen(
  'vender/concluido/:id',
  async () => (await import('./done/SuccessPage.tsx')).SuccessPage,
);

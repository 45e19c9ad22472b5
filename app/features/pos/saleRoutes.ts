import { screen } from '#core/navigation/screen.tsx';

/* Screens that follow the selling screen, which loads them in advance. */
export const paymentRoute = screen(
  'vender/pagamento',
  async () => (await import('./payment/PaymentScreen.tsx')).PaymentScreen,
);
export const successRoute = screen(
  'vender/concluido/:id',
  async () => (await import('./done/SuccessPage.tsx')).SuccessPage,
);

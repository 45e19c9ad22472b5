import { screen } from '#core/navigation/screen.tsx';

/* Routes that follow the selling screen. Their code is loaded in advance while the selling screen is open. */
export const paymentRoute = screen(
  'vender/pagamento',
  async () => (await import('./payment/PaymentScreen.tsx')).PaymentScreen,
);
export const successRoute = screen(
  'vender/concluido/:id',
  async () => (await import('./done/SuccessPage.tsx')).SuccessPage,
);

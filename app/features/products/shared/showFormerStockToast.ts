import { toast } from '@torvi/ui';

/** Id of the toasts about switching stock control, so that a new one replaces the last one. */
export const stockControlToast = 'stock-control';

/** Shows that stock control is on again, for a product that still has its former stock. */
export const showFormerStockToast = () =>
  toast.info('Controle de estoque ativado', {
    id: stockControlToast,
    description: 'Confira o saldo: o que foi vendido sem controle não saiu dele.',
    duration: 8_000,
  });

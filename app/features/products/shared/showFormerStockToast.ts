import { toast } from '@torvi/ui';

/**
 * Shows that stock control is on again, for a product that still has its former stock. An info message, because phones
 * show only one line of a success message's description.
 */
export const showFormerStockToast = () =>
  toast.info('Controle de estoque ativado', {
    description: 'Confira o saldo: o que foi vendido sem controle não saiu dele.',
    duration: 8_000,
  });

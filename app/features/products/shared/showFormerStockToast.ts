import { toast } from '@torvi/ui';

/**
 * Shows that stock control is on again, for a product that still has its former stock. It isn't a success message, as
 * those are cut on phones.
 */
export const showFormerStockToast = () =>
  toast.info('Controle de estoque ativado', {
    description: 'Confira o saldo: o que foi vendido sem controle não saiu dele.',
    duration: 8_000,
  });

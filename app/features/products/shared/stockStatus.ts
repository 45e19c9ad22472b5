import type { StockStatus } from '@torvi/contracts';

export const stockStatusLabels: Readonly<Record<StockStatus, string>> = {
  in_stock: 'Em estoque',
  low: 'Estoque baixo',
  out: 'Esgotado',
  unmanaged: 'Sem controle',
};

/** The text colour of a balance. */
export const stockStatusTones: Readonly<Record<StockStatus, string>> = {
  in_stock: 'text-ink',
  low: 'text-warning',
  out: 'text-danger',
  unmanaged: 'text-ink-3',
};

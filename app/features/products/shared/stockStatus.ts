import type { StockStatus } from '@torvi/contracts';

/** The text colour of a balance. */
export const stockStatusTones: Readonly<Record<StockStatus, string>> = {
  in_stock: 'text-ink',
  low: 'text-warning',
  out: 'text-danger',
  unmanaged: 'text-ink-3',
};

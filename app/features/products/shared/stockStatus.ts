import type { StockStatus } from '@torvi/contracts';

export const stockStatusTones: Readonly<Record<StockStatus, string>> = {
  in_stock: 'text-ink',
  low: 'text-warning',
  out: 'text-danger',
  unmanaged: 'text-ink-3',
};

import type { PurchaseListQuery } from '@torvi/contracts';

export type PurchaseFilters = Omit<PurchaseListQuery, 'page' | 'pageSize'>;

const all = ['purchases'] as const;

export const purchaseKeys = {
  list: (filters: PurchaseFilters) => [...all, 'list', filters] as const,
  detail: (id: string) => [...all, 'detail', id] as const,
  pricePreview: (id: string) => [...all, 'price-preview', id] as const,
};

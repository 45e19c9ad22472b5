import type { Supplier } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';

export const supplierKeys = {
  suppliers: ['suppliers'] as const,
  supplierList: (q: string) => [...supplierKeys.suppliers, 'list', q] as const,
};

const idOf = (supplier: Supplier) => supplier.id;

/** Found by name, document or city. */
export function useSupplierList(search: string, enabled = true) {
  // Longer texts the server would refuse.
  const q = search.trim().slice(0, 100);
  return usePagedQuery({
    queryKey: supplierKeys.supplierList(q),
    path: '/suppliers',
    filters: { q },
    pageSize: 50,
    idOf,
    enabled,
    keepsPrevious: true,
  });
}

export function useCreateSupplier() {
  return useExclusiveMutation({
    mutationFn: (supplier: Pick<Supplier, 'name'>) => api.post<Supplier>('/suppliers', supplier),
    meta: { changes: changedBy.supplier },
  });
}

import type { Supplier } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';

const supplierKeys = {
  suppliers: ['suppliers'] as const,
  supplierList: (q: string) => [...supplierKeys.suppliers, 'list', q] as const,
};

/** Found by name, document or city. */
export function useSupplierList(search: string, enabled = true) {
  const q = search.trim();
  return usePagedQuery<Supplier>({
    queryKey: supplierKeys.supplierList(q),
    path: '/suppliers',
    filters: { q },
    pageSize: 50,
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

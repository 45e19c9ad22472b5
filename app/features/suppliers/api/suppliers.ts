import { useMutation, useQuery } from '@tanstack/react-query';
import type {
  Supplier,
  SupplierChangeInput,
  SupplierDetails,
  SupplierInput,
} from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';

interface SupplierFilters {
  /** Search text for name, document, contact and city. */
  q: string;
  /** True: only deleted suppliers. Absent: only suppliers that aren't deleted. */
  deleted?: true;
}

const suppliers = ['suppliers'] as const;
const supplierKeys = {
  list: (filters: SupplierFilters) => [...suppliers, 'list', filters] as const,
  detail: (id: string) => [...suppliers, 'detail', id] as const,
};

export function useSupplierList({ q, deleted }: { q: string; deleted?: boolean }, enabled = true) {
  const filters: SupplierFilters = { q: q.trim(), ...(deleted && { deleted }) };
  return usePagedQuery<Supplier>({
    queryKey: supplierKeys.list(filters),
    path: '/suppliers',
    filters,
    pageSize: 50,
    enabled,
    keepsPrevious: true,
  });
}

/** Loads a supplier. Undefined id: nothing is loaded. */
export function useSupplier(id: string | undefined) {
  return useQuery({
    queryKey: supplierKeys.detail(id ?? ''),
    queryFn: ({ signal }) =>
      api.get<SupplierDetails>(apiPath`/suppliers/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

/** Creates a supplier, or changes the one with this id. */
export function useSaveSupplier(id?: string) {
  return useExclusiveMutation({
    mutationFn: (supplier: SupplierInput | SupplierChangeInput) =>
      id === undefined
        ? api.post<Supplier>('/suppliers', supplier)
        : api.patch<Supplier>(apiPath`/suppliers/${id}`, supplier),
    meta: { changes: changedBy.supplier },
  });
}

export function useDeleteSupplier() {
  return useMutation({
    mutationFn: ({ id }: Supplier) => api.del<void>(apiPath`/suppliers/${id}`),
    meta: { changes: changedBy.supplier },
  });
}

/** Restores a deleted supplier. Shows the success message itself, because the user may have left the screen by then. */
export function useRestoreSupplier(doneText: (supplier: Supplier) => string) {
  return useMutation({
    mutationFn: ({ id }: Supplier) => api.post<Supplier>(apiPath`/suppliers/${id}/restore`),
    onSuccess: (supplier) => void toast.success(doneText(supplier)),
    meta: { changes: changedBy.supplier },
  });
}

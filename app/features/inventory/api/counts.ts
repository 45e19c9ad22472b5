import type {
  InventoryCount,
  InventoryCountCreateRequest,
  InventoryCountStatus,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';

const all = ['inventory'] as const;

export const inventoryKeys = {
  list: (status: InventoryCountStatus | 'all') => [...all, 'list', status] as const,
  /** Prefix of all query keys that belong to one stock count. */
  count: (id: string) => [...all, 'detail', id] as const,
};

export function useInventoryList(status: InventoryCountStatus | 'all', enabled = true) {
  return usePagedQuery<InventoryCount>({
    queryKey: inventoryKeys.list(status),
    path: '/inventory',
    filters: status === 'all' ? {} : { status },
    pageSize: 30,
    enabled,
    keepsPrevious: true,
  });
}

export function useStartCount() {
  return useExclusiveMutation({
    mutationFn: (count: InventoryCountCreateRequest) =>
      api.post<InventoryCount>('/inventory', count),
    meta: { changes: changedBy.count },
  });
}

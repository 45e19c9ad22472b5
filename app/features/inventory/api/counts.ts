import { useInfiniteQuery } from '@tanstack/react-query';
import {
  type InventoryCount,
  type InventoryCountCreateRequest,
  type InventoryCountDetail,
  type InventoryCountStatus,
  type InventoryItemsFilter,
  nextPage,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';

export interface CountItemsParams {
  filter: InventoryItemsFilter;
  q: string;
}

const all = ['inventory'] as const;

export const inventoryKeys = {
  list: (status: InventoryCountStatus | 'all') => [...all, 'list', status] as const,
  /** Everything that is read of one count. */
  count: (id: string) => [...all, 'detail', id] as const,
  countItems: (id: string, params: CountItemsParams) =>
    [...all, 'detail', id, 'items', params] as const,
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

/** A count with its lines, page by page. Each page also tells the sums of the whole count. */
export function useInventoryCountItems(id: string, params: CountItemsParams) {
  return useInfiniteQuery({
    queryKey: inventoryKeys.countItems(id, params),
    queryFn: ({ pageParam: page, signal }) =>
      api.get<InventoryCountDetail>(
        apiPath`/inventory/${id}`,
        { ...params, page, pageSize: 100 },
        { signal },
      ),
    initialPageParam: 1,
    getNextPageParam: ({ items }: InventoryCountDetail) => nextPage(items),
    // The lines of another count would pass for those of this one.
    placeholderData: (previous, query) => (query?.queryKey[2] === id ? previous : undefined),
  });
}

/** The sheet shows the failure itself. */
export function useStartCount() {
  return useExclusiveMutation({
    mutationFn: (count: InventoryCountCreateRequest) =>
      api.post<InventoryCount>('/inventory', count),
    meta: { silent: true, changes: changedBy.count },
  });
}

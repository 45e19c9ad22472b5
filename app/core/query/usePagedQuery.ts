import {
  type InfiniteData,
  keepPreviousData,
  type QueryKey,
  type UseInfiniteQueryResult,
  useInfiniteQuery,
} from '@tanstack/react-query';
import { nextPage, type PagedList } from '@torvi/contracts';
import { useCallback } from 'react';
import { api } from '../api/client.ts';

/** The pages read so far as one list. `total` also counts the rows that are still to come. */
export interface PagedRows<Row> extends InfiniteData<PagedList<Row>> {
  items: Row[];
  total: number;
}

interface PagedQuery<Row> {
  queryKey: QueryKey;
  path: string;
  filters?: object;
  pageSize: number;
  /** Tells rows apart. Give a function that stays the same between renders. */
  idOf: (row: Row) => string;
  enabled?: boolean;
  /** The rows of the last filter stay until those of a new one arrive. */
  keepsPrevious?: boolean;
}

/** A list that grows page by page. Put `<LoadMore {...nextPageOf(list)} />` under its rows. */
export function usePagedQuery<Row>({
  queryKey,
  path,
  filters,
  pageSize,
  idOf,
  enabled = true,
  keepsPrevious = false,
}: PagedQuery<Row>) {
  const select = useCallback((data: InfiniteData<PagedList<Row>>) => joined(data, idOf), [idOf]);
  return useInfiniteQuery({
    queryKey,
    queryFn: ({ pageParam: page, signal }) =>
      api.get<PagedList<Row>>(path, { ...filters, page, pageSize }, { signal }),
    initialPageParam: 1,
    getNextPageParam: (lastPage: PagedList<Row>) => nextPage(lastPage),
    select,
    enabled,
    ...(keepsPrevious && { placeholderData: keepPreviousData }),
  });
}

/** What `LoadMore` needs to know of a list. */
export function nextPageOf(
  list: Pick<
    UseInfiniteQueryResult,
    'hasNextPage' | 'isFetching' | 'isFetchNextPageError' | 'fetchNextPage'
  >,
) {
  return {
    hasMore: list.hasNextPage,
    // A list that is being refreshed has to finish: asking for a page would break that off.
    loading: list.hasNextPage && list.isFetching,
    failed: list.isFetchNextPageError,
    onLoad: () => void list.fetchNextPage({ cancelRefetch: false }),
  };
}

/** A record that slides to the next page, because another was added before it, is still one row. */
function joined<Row>(
  data: InfiniteData<PagedList<Row>>,
  idOf: (row: Row) => string,
): PagedRows<Row> {
  const rows = new Map<string, Row>();
  for (const { items } of data.pages) for (const row of items) rows.set(idOf(row), row);
  return { ...data, items: [...rows.values()], total: data.pages.at(-1)?.total ?? 0 };
}

import {
  type InfiniteData,
  keepPreviousData,
  type QueryKey,
  type UseInfiniteQueryResult,
  useInfiniteQuery,
} from '@tanstack/react-query';
import { maxSearchLength, nextPage, type PagedList } from '@torvi/contracts';
import { useCallback } from 'react';
import { api } from '../api/client.ts';

/** Pages loaded so far, as one list. `total` includes rows that aren't loaded yet. */
interface PagedRows<Row, Page extends PagedList<Row> = PagedList<Row>> extends InfiniteData<Page> {
  items: Row[];
  total: number;
  /** Text that identifies the search and the filters, but not the sort order. */
  asked: string;
  isSimilar: boolean;
}

interface PagedQuery<Row> {
  queryKey: QueryKey;
  path: string;
  /** Filters, sent as query parameters. `q` is the text of a search field. */
  filters?: object;
  pageSize: number;
  /** Returns the id of a row. Must be the same function at each render. */
  idOf?: (row: Row) => string;
  enabled?: boolean;
  /** Whether the rows of the previous filter stay visible until those of the new one arrive. */
  keepsPrevious?: boolean;
  /** Time between automatic refreshes, in milliseconds. */
  refetchInterval?: number;
}

/** Makes `idOf` required for rows without an `id`. */
type NeedsIdOf<Row> = Row extends { id: string } ? unknown : { idOf: (row: Row) => string };

const ownId = (row: object) => ('id' in row ? String(row.id) : '');

/**
 * Loads a list page by page, for a `ReadList`. If the response has more than rows, such as totals, pass its type as
 * `Page` and read it from `data.pages`.
 */
export function usePagedQuery<Row extends object, Page extends PagedList<Row> = PagedList<Row>>({
  queryKey,
  path,
  filters,
  pageSize,
  idOf = ownId,
  enabled = true,
  keepsPrevious = false,
  refetchInterval,
}: PagedQuery<Row> & NeedsIdOf<Row>) {
  const asked = JSON.stringify({ ...filters, sort: undefined });
  const select = useCallback(
    (data: InfiniteData<Page>) => joined<Row, Page>(data, idOf, asked),
    [idOf, asked],
  );
  return useInfiniteQuery({
    queryKey,
    queryFn: ({ pageParam: page, signal }) =>
      api.get<Page>(path, { ...withSearch(filters), page, pageSize }, { signal }),
    initialPageParam: 1,
    getNextPageParam: (lastPage: Page) => nextPage(lastPage),
    select,
    enabled,
    ...(keepsPrevious && { placeholderData: keepPreviousData }),
    ...(refetchInterval !== undefined && { refetchInterval }),
  });
}

function withSearch(filters: object = {}): object {
  const { q }: { q?: unknown } = filters;
  return typeof q === 'string' ? { ...filters, q: q.trim().slice(0, maxSearchLength) } : filters;
}

export function loadMorePropsOf(
  list: Pick<
    UseInfiniteQueryResult,
    'hasNextPage' | 'isFetching' | 'isFetchNextPageError' | 'error' | 'fetchNextPage'
  >,
) {
  return {
    hasMore: list.hasNextPage,
    // Also true during a refresh, because React Query can't load another page at the same time.
    loading: list.hasNextPage && list.isFetching,
    error: list.isFetchNextPageError ? list.error : null,
    onLoad: () => void list.fetchNextPage({ cancelRefetch: false }),
  };
}

/**
 * Joins the pages into one list. A new row can push an older one to the next page. The older row is then on both loaded
 * pages, but appears only once in the list.
 */
function joined<Row, Page extends PagedList<Row>>(
  data: InfiniteData<Page>,
  idOf: (row: Row) => string,
  asked: string,
): PagedRows<Row, Page> {
  const rows = new Map<string, Row>();
  for (const { items } of data.pages) for (const row of items) rows.set(idOf(row), row);
  const { total = 0, isSimilar = false } = data.pages.at(-1) ?? {};
  return { ...data, items: [...rows.values()], total, isSimilar, asked };
}

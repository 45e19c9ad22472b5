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

/** The pages read so far as one list. `total` also counts the rows that are still to come. */
interface PagedRows<Row, Page extends PagedList<Row> = PagedList<Row>> extends InfiniteData<Page> {
  items: Row[];
  total: number;
  /** Tells what was searched and filtered for, in whatever order it comes. */
  asked: string;
}

interface PagedQuery<Row> {
  queryKey: QueryKey;
  path: string;
  /** `q` is what was typed in a search field. */
  filters?: object;
  pageSize: number;
  /** Tells rows apart. Give a function that stays the same between renders. */
  idOf?: (row: Row) => string;
  enabled?: boolean;
  /** The rows of the last filter stay until those of a new one arrive. */
  keepsPrevious?: boolean;
  /** In milliseconds, for lists that change while they are watched. */
  refetchInterval?: number;
}

/** Only rows that have an `id` are told apart without help. */
type NeedsIdOf<Row> = Row extends { id: string } ? unknown : { idOf: (row: Row) => string };

const ownId = (row: object) => ('id' in row ? String(row.id) : '');

/**
 * A list that grows page by page: `ReadList` draws it. Where the server tells more than rows, as totals,
 * `Page` names it: read it from `data.pages`.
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

/** What `LoadMore` needs to know of a list. */
export function loadMorePropsOf(
  list: Pick<
    UseInfiniteQueryResult,
    'hasNextPage' | 'isFetching' | 'isFetchNextPageError' | 'error' | 'fetchNextPage'
  >,
) {
  return {
    hasMore: list.hasNextPage,
    // A list that is being refreshed has to finish: asking for a page would break that off.
    loading: list.hasNextPage && list.isFetching,
    error: list.isFetchNextPageError ? list.error : null,
    onLoad: () => void list.fetchNextPage({ cancelRefetch: false }),
  };
}

/** A record that slides to the next page, because another was added before it, is still one row. */
function joined<Row, Page extends PagedList<Row>>(
  data: InfiniteData<Page>,
  idOf: (row: Row) => string,
  asked: string,
): PagedRows<Row, Page> {
  const rows = new Map<string, Row>();
  for (const { items } of data.pages) for (const row of items) rows.set(idOf(row), row);
  return { ...data, items: [...rows.values()], total: data.pages.at(-1)?.total ?? 0, asked };
}

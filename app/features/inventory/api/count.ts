import {
  keepPreviousData,
  type QueryClient,
  useInfiniteQuery,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import {
  countRetryMs,
  type InventoryApplyResult,
  type InventoryCountDetail,
  type InventoryCountItem,
  type InventoryCountSummary,
  type InventoryItemsFilter,
  type InventoryItemsResult,
  type InventoryItemsUpdateRequest,
  type InventoryScanRequest,
  type InventoryScanResult,
  maxCountLinesPerPage,
  nextPage,
  type PagedList,
  type SeenValues,
} from '@torvi/contracts';
import { api, type RequestOptions } from '#core/api/client.ts';
import type { ApiError } from '#core/api/errors.ts';
import { valuesNow } from '#core/api/seenValues.ts';
import { sessionSignal } from '#core/api/sessionSignal.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { inventoryKeys } from './counts.ts';

/** Line of a stock count. `askedAt`: time of the request that loaded the line (`performance.now()`). */
export interface CountLine extends InventoryCountItem {
  askedAt: number;
}

export interface CountLinesPage extends PagedList<CountLine> {
  askedAt: number;
}

const linesKey = (id: string) => [...inventoryKeys.count(id), 'lines'] as const;

/** Interval in milliseconds at which an open count is read again, to show what other users have counted. */
const lookAgainMs = 15_000;

/** Loads a stock count with its totals. `useCountLines` loads the lines. */
export function useCount(id: string | undefined) {
  return useQuery({
    queryKey: inventoryKeys.count(id ?? ''),
    queryFn: ({ signal }) => readCount(id ?? '', signal),
    enabled: Boolean(id),
    refetchInterval: ({ state }) => (state.data?.status === 'open' ? lookAgainMs : false),
  });
}

const readCount = (id: string, signal?: AbortSignal) =>
  api.get<InventoryCountDetail>(
    apiPath`/inventory/${id}`,
    { pageSize: 1 },
    signal ? { signal } : {},
  );

/** Reads the count again at once, to include what other users have counted, and returns it. */
export async function refreshCount(client: QueryClient, id: string) {
  const count = await readCount(id);
  await client.cancelQueries({ queryKey: inventoryKeys.count(id), exact: true });
  client.setQueryData(inventoryKeys.count(id), count);
  return count;
}

export function cacheSummary(client: QueryClient, id: string, summary: InventoryCountSummary) {
  const queryKey = inventoryKeys.count(id);
  // A request that is already on its way may return older totals.
  void client.cancelQueries({ queryKey, exact: true });
  client.setQueryData<InventoryCountDetail>(queryKey, (count) => count && { ...count, summary });
}

interface CountLinesQuery {
  filter: InventoryItemsFilter;
  q: string;
  /** Returns the number of the page to load next. Undefined: all lines are loaded. */
  next: (pages: readonly CountLinesPage[]) => number | undefined;
}

export function useCountLines(id: string, { filter, q, next }: CountLinesQuery) {
  return useInfiniteQuery({
    queryKey: [...linesKey(id), { filter, q }],
    queryFn: ({ pageParam: page, signal }) =>
      readLines(id, { filter, q, page, pageSize: 100 }, { signal }),
    initialPageParam: 1,
    getNextPageParam: (_last, pages) => next(pages),
    select: joined,
    placeholderData: keepPreviousData,
  });
}

async function readLines(
  id: string,
  query: { filter: InventoryItemsFilter; q?: string; page: number; pageSize: number },
  options: { signal?: AbortSignal } = {},
): Promise<CountLinesPage> {
  const askedAt = performance.now();
  const path = apiPath`/inventory/${id}`;
  const { items } = await api.get<InventoryCountDetail>(path, query, options);
  return { ...items, items: items.items.map((line) => ({ ...line, askedAt })), askedAt };
}

/** Returns all lines that have been counted, by any user. */
export async function readCounted(id: string): Promise<CountLine[]> {
  const lines: CountLine[] = [];
  for (let page: number | undefined = 1; page; ) {
    const read = await readLines(id, { filter: 'counted', page, pageSize: maxCountLinesPerPage });
    lines.push(...read.items);
    page = nextPage(read);
  }
  return lines;
}

/** Joins the pages into one list. If a line is on several pages, the version from the last page is used. */
function joined({ pages }: { pages: CountLinesPage[] }) {
  const lines = new Map<string, CountLine>();
  for (const { items } of pages) for (const line of items) lines.set(line.id, line);
  const { total = 0, isSimilar = false } = pages.at(-1) ?? {};
  return { items: [...lines.values()], total, isSimilar };
}

/**
 * Returns all lines of the count that are in the cache, in no particular order. If a line is in several lists, the
 * version that was loaded last is used.
 */
export function loadedLines(client: QueryClient, id: string): CountLine[] {
  const lists = client.getQueriesData<{ pages: CountLinesPage[] }>({ queryKey: linesKey(id) });
  const pages = lists.flatMap(([, list]) => list?.pages ?? []);
  return joined({ pages: pages.sort((one, other) => one.askedAt - other.askedAt) }).items;
}

/** Tells whether the page of the stock count is open. */
export const isCountOnScreen = (client: QueryClient, id: string) =>
  client
    .getQueryCache()
    .find({ queryKey: inventoryKeys.count(id) })
    ?.isActive() ?? false;

/** Removes inactive lists of lines from the cache, because their quantities are out of date after counting. */
export function forgetLines(client: QueryClient, id: string) {
  client.removeQueries({ queryKey: linesKey(id), type: 'inactive' });
}

/** Quantity that the user has entered for a line. */
export type TypedQuantity = InventoryItemsUpdateRequest['items'][number];

/**
 * Returns the functions that send typed quantities and added pieces to the server, until the session ends. `madeAt`:
 * time of the typing or scanning (`steadyNow()`), because the server compares the quantity with the stock at that time.
 * `lines`: lines as the user saw them. The server refuses the request if a colleague has counted one of them meanwhile.
 */
export function countSender(id: string) {
  const retry = { until: sessionSignal(), forMs: countRetryMs };
  const optionsFor = (lines: readonly InventoryCountItem[], madeAt: number): RequestOptions => ({
    madeAt,
    retry,
    ...(lines.length > 0 && { seen: seenLines(id, lines) }),
  });
  return {
    counts(items: TypedQuantity[], lines: readonly InventoryCountItem[], madeAt: number) {
      const request: InventoryItemsUpdateRequest = { items };
      const path = apiPath`/inventory/${id}/items`;
      return api.patch<InventoryItemsResult>(path, request, optionsFor(lines, madeAt));
    },
    async scan(scan: InventoryScanRequest, lines: readonly InventoryCountItem[], madeAt: number) {
      const path = apiPath`/inventory/${id}/scan`;
      const options = optionsFor(lines, madeAt);
      const { item, summary } = await api.post<InventoryScanResult>(path, scan, options);
      return { items: [item], summary };
    },
  };
}

function seenLines(countId: string, lines: readonly InventoryCountItem[]): SeenValues {
  const ids = lines.map(({ id }) => id).join();
  const path = apiPath`/inventory/${countId}?pageSize=${maxCountLinesPerPage}&itemId=${ids}`;
  const values = lines.map(({ id, countedQty }) => [seenName(id), countedQty]);
  return { [path]: Object.fromEntries(values) };
}

const seenName = (lineId: string) => `items.items.${lineId}.countedQty`;

/**
 * Returns the quantity that a colleague has counted, from the refusal of a change to this line. Null: the line is
 * uncounted again. Undefined: the refusal doesn't name the line.
 */
export function countedMeanwhile(refusal: ApiError, lineId: string) {
  const [values] = Object.values(valuesNow(refusal));
  return values?.[seenName(lineId)] as number | null | undefined;
}

/**
 * Returns the number of counted lines that was on the screen. Waits until this device has sent its own counts.
 */
export type ReadProgress = () => Promise<number>;

export function useCountMutations(id: string) {
  const client = useQueryClient();
  /** Names the number of counted lines, since a colleague may have counted more meanwhile. */
  async function progress(readProgress: ReadProgress): Promise<RequestOptions> {
    const path = apiPath`/inventory/${id}?pageSize=1`;
    return { seen: { [path]: { 'summary.countedItems': await readProgress() } } };
  }
  const apply = useExclusiveMutation({
    mutationFn: async (readProgress: ReadProgress) =>
      api.post<InventoryApplyResult>(
        apiPath`/inventory/${id}/apply`,
        undefined,
        await progress(readProgress),
      ),
    meta: { changes: changedBy.countApplied },
  });
  const cancel = useExclusiveMutation({
    mutationFn: async (readProgress: ReadProgress) =>
      api.post(apiPath`/inventory/${id}/cancel`, undefined, await progress(readProgress)),
    meta: { changes: changedBy.count },
  });
  const rename = useExclusiveMutation({
    mutationFn: (name: string) => api.patch(apiPath`/inventory/${id}`, { name }),
    onSuccess: (_answer, name) =>
      client.setQueryData<InventoryCountDetail>(
        inventoryKeys.count(id),
        (count) => count && { ...count, name },
      ),
    meta: { changes: changedBy.count },
  });
  return { apply, cancel, rename };
}

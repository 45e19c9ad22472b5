import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { isPageHidden } from '../browser/pageVisibility.ts';
import { msUntilTypingPause } from '../browser/typing.ts';

/** Time between two checks, in milliseconds. Long enough for the requests of a newly opened screen to go first. */
const lookEveryMs = 1_500;
const minuteMs = 60_000;
/**
 * Age in milliseconds from which the list is loaded again when the page is hidden or shown. Needed because the server
 * doesn't report every change.
 */
const freshMs = 30_000;

/**
 * Tells whether a time is less than `ms` away from now. Uses `Date.now`, because `performance.now` may stop while a
 * phone sleeps. The difference may be negative, because the clock can be set back.
 */
const isWithin = (ms: number, time: number) => Math.abs(Date.now() - time) < ms;

/**
 * Keeps a list up to date even if no screen shows it, so that the list can be used offline. Reading a long list blocks
 * the page for a moment. The list is therefore read at most three times a minute, or five times while the page is
 * hidden. Regular checks pause while the user types. Returns a function that stops the updates.
 */
export function keepListUpToDate<Data, Key extends QueryKey>(
  cache: QueryClient,
  list: FetchQueryOptions<Data, Error, Data, Key>,
): () => void {
  /** Times at which the list was loaded within the last minute. */
  let reads: number[] = [];
  let lastTurnAt = 0;
  const find = () => cache.getQueryCache().find({ queryKey: list.queryKey, exact: true });

  function readIfOutdated(mostReads: number) {
    const query = find();
    reads = reads.filter((at) => isWithin(minuteMs, at));
    const isDue = query?.state.fetchStatus !== 'fetching' && query?.isStale() !== false;
    if (!isDue || reads.length >= mostReads) return;
    reads.push(Date.now());
    void cache.prefetchQuery({ ...list, staleTime: Number.POSITIVE_INFINITY });
  }

  function look() {
    const query = find();
    // A hidden page goes on checking for a minute, to load the latest changes. After that, many hidden tabs would only
    // cause needless requests.
    const isForgotten = isPageHidden() && !isWithin(minuteMs, lastTurnAt);
    // If a screen shows the list, that screen loads it.
    if (isForgotten || msUntilTypingPause() > 0 || query?.isActive()) return;
    readIfOutdated(query?.state.status === 'error' ? 1 : isPageHidden() ? 4 : 3);
  }

  /**
   * Runs when the page is hidden or shown again. A hidden page may be closed soon, so this may be the last chance to
   * load the list.
   */
  function turn() {
    lastTurnAt = Date.now();
    const query = find();
    if (query && !isWithin(freshMs, query.state.dataUpdatedAt)) query.invalidate();
    readIfOutdated(isPageHidden() ? 5 : 3);
  }

  // When a phone wakes up, its connection returns a moment later. Failed attempts until then don't count towards the
  // limit.
  const startAnew = () => {
    reads = [];
  };

  const timer = setInterval(look, lookEveryMs);
  document.addEventListener('visibilitychange', turn);
  addEventListener('online', startAnew);
  return () => {
    clearInterval(timer);
    document.removeEventListener('visibilitychange', turn);
    removeEventListener('online', startAnew);
  };
}

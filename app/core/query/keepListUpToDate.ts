import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { isPageHidden } from '../browser/pageVisibility.ts';
import { msUntilTypingPause } from '../browser/typing.ts';

/** The screen that was asked for goes first. */
const lookEveryMs = 1_500;
const minuteMs = 60_000;
/** Of some changes nobody tells: who leaves or comes back after this time has the list read anyway. */
const freshMs = 30_000;

/** By the clock, which goes on while a phone sleeps, but may be put back. */
const isWithin = (ms: number, time: number) => Math.abs(Date.now() - time) < ms;

/**
 * Keeps a list up to date that no screen may be showing, for when there is no connection any more. To read a long one
 * holds the page up: that is done five times a minute at most, the last two of them when the page is put away, and
 * never while somebody types. Returns how to end it.
 */
export function keepListUpToDate<Data, Key extends QueryKey>(
  cache: QueryClient,
  list: FetchQueryOptions<Data, Error, Data, Key>,
): () => void {
  /** When it was read within the last minute. */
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
    // What was saved last may only be answered when the page is out of sight. Later, ten such tabs stay quiet.
    const isForgotten = isPageHidden() && !isWithin(minuteMs, lastTurnAt);
    // What a screen shows is read by that.
    if (isForgotten || msUntilTypingPause() > 0 || query?.isActive()) return;
    readIfOutdated(query?.state.status === 'error' ? 1 : isPageHidden() ? 4 : 3);
  }

  /** The page is put away, which may be its last moment, or looked at again. */
  function turn() {
    lastTurnAt = Date.now();
    const query = find();
    if (query && !isWithin(freshMs, query.state.dataUpdatedAt)) query.invalidate();
    readIfOutdated(isPageHidden() ? 5 : 3);
  }

  // A phone that wakes up has its connection a moment later. What has failed until then costs nothing.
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

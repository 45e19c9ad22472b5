import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import type { InventoryCountDetail, InventoryCountSummary } from '@torvi/contracts';
import { useEffect, useState } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { addNavigationBlocker } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import {
  cacheSummary,
  forgetLines,
  isCountOnScreen,
  loadedLines,
  readCounted,
  refreshCount,
} from '../api/count.ts';
import { type Counting, createCounting } from './counting.ts';

/**
 * Time in milliseconds without an answer after which signing out no longer waits for unsent counts. Longer than the
 * pause between two retries, because the connection may just have returned.
 */
const maxSilenceMs = 8_000;

/** Shortest pause in milliseconds between two loads of what other users have counted. */
const followPauseMs = 10_000;

interface OpenCount {
  counting: Counting;
  /** Called with the totals that `useCount` has loaded. If they are new, another user has counted. */
  noteLoadedSummary: (summary: InventoryCountSummary) => void;
}

/**
 * Stock counts whose page was left before everything was sent, by id. If the user comes back, the page shows what was
 * typed.
 */
const unsentCounts = new Map<string, OpenCount>();

function openCount(client: QueryClient, { id, summary }: InventoryCountDetail): OpenCount {
  /** Totals that this device received last. */
  let latestSummary = summary;
  /** Number of lines in `latestSummary` that this device hasn't counted. */
  let elsewhere = summary.countedItems;
  let isFollowing = false;
  /** Whether another user has counted since the last load began, or the last load failed. */
  let isOutdated = false;

  function noteSummary(latest: InventoryCountSummary) {
    latestSummary = latest;
    elsewhere = counting.countedElsewhere(latest.countedItems);
  }

  /** Shows what other users have counted: at once, or after the pause that follows the previous load. */
  async function followSoon() {
    isOutdated = true;
    if (isFollowing) return;
    isFollowing = true;
    while (isOutdated && isCountOnScreen(client, id)) {
      isOutdated = false;
      if (!(await followOthers(counting, id))) isOutdated = true;
      await new Promise((resolve) => setTimeout(resolve, followPauseMs));
    }
    isFollowing = false;
  }

  const counting: Counting = createCounting(id, {
    lines: () => loadedLines(client, id),
    onSummary(answered) {
      const before = elsewhere;
      noteSummary(answered);
      if (elsewhere !== before) void followSoon();
      cacheSummary(client, id, answered);
    },
    onUnsure: () => refreshAfterWrite(client, changedBy.count),
    onConflict() {
      void refreshCount(client, id).catch(() => {});
      void followOthers(counting, id);
    },
  });
  return {
    counting,
    noteLoadedSummary(loaded) {
      if (deepEqual(loaded, latestSummary)) return;
      noteSummary(loaded);
      void followSoon();
    },
  };
}

/**
 * Returns the counting state of a stock count, for as long as its page is open. Unsent counts are still sent after the
 * user has left the page.
 */
export function useCounting(count: InventoryCountDetail): Counting {
  const { id, summary } = count;
  const client = useQueryClient();
  const [opened] = useState(() => unsentCounts.get(id) ?? openCount(client, count));
  const { counting, noteLoadedSummary } = opened;

  useEffect(() => noteLoadedSummary(summary), [noteLoadedSummary, summary]);

  useEffect(() => {
    const release = addNavigationBlocker((next) => {
      if (!counting.isBusy()) return;
      // Only signing out waits, because the counts can't be sent afterwards.
      if (next.pathname !== paths.login) return void counting.flush();
      return flushWhileAnswered(counting).then(() => true);
    });
    function hold(event: BeforeUnloadEvent) {
      if (!counting.isBusy()) return;
      void counting.flush();
      event.preventDefault();
      // Older browsers ask before leaving only if `returnValue` is set.
      event.returnValue = true;
    }
    // Phones may close a hidden page without another event, so the counts are sent as soon as the page is hidden.
    const send = () => document.visibilityState === 'hidden' && void counting.flush();
    addEventListener('beforeunload', hold);
    document.addEventListener('visibilitychange', send);
    return () => {
      document.removeEventListener('visibilitychange', send);
      unsentCounts.set(id, opened);
      void counting.flush().then(() => {
        release();
        removeEventListener('beforeunload', hold);
        if (!counting.isBusy()) unsentCounts.delete(id);
        forgetLines(client, id);
      });
    };
  }, [client, counting, id, opened]);

  return counting;
}

/** Sends all counts, and waits for the responses as long as the server keeps answering. */
async function flushWhileAnswered(counting: Counting) {
  let answeredAt: number;
  do {
    answeredAt = counting.lastAnswerAt();
    const silence = new Promise((resolve) => setTimeout(resolve, maxSilenceMs));
    await Promise.race([counting.flush(), silence]);
  } while (counting.isBusy() && counting.lastAnswerAt() > answeredAt);
}

/** Shows what other users have counted. Resolves with false if it couldn't be loaded. */
async function followOthers(counting: Counting, id: string): Promise<boolean> {
  const askedAt = performance.now();
  const read = await readCounted(id).catch(() => null);
  if (read) counting.follow(read, askedAt);
  return read !== null;
}

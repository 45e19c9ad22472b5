import { useQueryClient } from '@tanstack/react-query';
import type { InventoryCountDetail } from '@torvi/contracts';
import { useEffect, useRef, useState } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { addNavigationBlocker } from '#core/navigation/appHistory.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { cacheSummary, forgetLines, loadedLines, readCounted, refreshCount } from '../api/count.ts';
import { type Counting, createCounting } from './counting.ts';

/** Maximum time in milliseconds for which the app delays leaving the page, to send all counts first. */
const maxSilenceMs = 5_000;

/**
 * Creates the counting state of a stock count for as long as its page is open. Unsent counts are still sent when the
 * page closes.
 */
export function useCounting({ id, summary }: InventoryCountDetail): Counting {
  const client = useQueryClient();
  /** Totals that this page received last. If the loaded totals differ, another user has counted. */
  const heard = useRef(summary);
  const [counting] = useState<Counting>(() =>
    createCounting(id, {
      lines: () => loadedLines(client, id),
      onSummary(answered) {
        heard.current = answered;
        cacheSummary(client, id, answered);
      },
      onUnsure: () => refreshAfterWrite(client, changedBy.count),
      onConflict() {
        void refreshCount(client, id).catch(() => {});
        void followOthers(counting, id);
      },
    }),
  );

  useEffect(() => {
    if (deepEqual(summary, heard.current)) return;
    heard.current = summary;
    void followOthers(counting, id);
  }, [counting, id, summary]);

  useEffect(() => {
    const { pathname } = location;
    // Sends the counts before the page changes. If the user is signing out, the counts can't be sent afterwards.
    const release = addNavigationBlocker((next) => {
      if (next.pathname === pathname || !counting.isBusy()) return;
      const patience = new Promise((resolve) => setTimeout(resolve, maxSilenceMs));
      return Promise.race([counting.flush(), patience]).then(() => true);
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
      release();
      removeEventListener('beforeunload', hold);
      document.removeEventListener('visibilitychange', send);
      void counting.flush().then(() => forgetLines(client, id));
    };
  }, [client, counting, id]);

  return counting;
}

/**
 * Shows what other users have counted. Errors are ignored, because the next change of the totals loads the lines again
 * anyway.
 */
async function followOthers(counting: Counting, id: string) {
  const askedAt = performance.now();
  const read = await readCounted(id).catch(() => null);
  if (read) counting.follow(read, askedAt);
}

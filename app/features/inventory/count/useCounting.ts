import { useQueryClient } from '@tanstack/react-query';
import type { InventoryCountDetail } from '@torvi/contracts';
import { useEffect, useRef, useState } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { addNavigationBlocker } from '#core/navigation/appHistory.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { cacheSummary, forgetLines, loadedLines, readCounted, refreshCount } from '../api/count.ts';
import { type Counting, createCounting } from './counting.ts';

/** Whoever leaves waits no longer than this for a slow line. */
const patienceMs = 5_000;

/** The counting of one count, for as long as its screen is open. What was counted by then still arrives. */
export function useCounting({ id, summary }: InventoryCountDetail): Counting {
  const client = useQueryClient();
  /** The sums as this screen has heard of them last. */
  const heard = useRef(summary);
  const [counting] = useState(() =>
    createCounting(id, {
      lines: () => loadedLines(client, id),
      onSummary(answered) {
        heard.current = answered;
        cacheSummary(client, id, answered);
      },
      onUnsure: () => refreshAfterWrite(client, changedBy.count),
      onConflict: () => void refreshCount(client, id).catch(() => {}),
    }),
  );

  useEffect(() => {
    if (deepEqual(summary, heard.current)) return;
    heard.current = summary;
    // Somebody else counts as well. Whatever fails here is read with the next change.
    const askedAt = performance.now();
    void readCounted(id).then(
      (read) => counting.follow(read, askedAt),
      () => {},
    );
  }, [counting, id, summary]);

  useEffect(() => {
    const { pathname } = location;
    // What comes next may be nobody signed in: the counts have to arrive before.
    const release = addNavigationBlocker((next) => {
      if (next.pathname === pathname || !counting.isBusy()) return;
      const patience = new Promise((resolve) => setTimeout(resolve, patienceMs));
      return Promise.race([counting.flush(), patience]).then(() => true);
    });
    function hold(event: BeforeUnloadEvent) {
      if (!counting.isBusy()) return;
      void counting.flush();
      event.preventDefault();
      // Older browsers know only this way.
      event.returnValue = true;
    }
    // Phones end pages in the background without a word.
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

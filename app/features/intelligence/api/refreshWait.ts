import { create } from 'zustand';
import { useNow } from '#core/browser/useNow.ts';

const storageKey = 'tv.intel.refresh-until';

/** When the analyses may be worked out again. It outlasts a reload of the page. */
const useWait = create(() => ({ since: 0, until: readUntil() }));

function readUntil(): number {
  try {
    return Number(sessionStorage.getItem(storageKey)) || 0;
  } catch {
    return 0;
  }
}

export function startWait(seconds: number) {
  const since = Date.now();
  const until = since + Math.max(1, seconds) * 1000;
  useWait.setState({ since, until });
  try {
    sessionStorage.setItem(storageKey, String(until));
  } catch {
    // Then a reload forgets it, and the server refuses.
  }
}

/** How long it still is. */
export function useWaitSeconds(): number {
  const { since, until } = useWait();
  const now = Math.max(since, useNow(1000));
  return Math.max(0, Math.ceil((until - now) / 1000));
}

/** The wait that a refusal names: "37 s" or "2 minutos". */
export function retryWaitSeconds(message: string): number | undefined {
  const seconds = /(\d+)\s*s(?!\p{L})/u.exec(message)?.[1];
  const minutes = /(\d+)\s*minutos?/.exec(message)?.[1];
  if (seconds) return Number(seconds);
  return minutes ? Number(minutes) * 60 : undefined;
}

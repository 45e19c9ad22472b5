import { create } from 'zustand';
import { useNow } from '#core/browser/useNow.ts';

const storageKey = 'tv.intel.refresh-until';

type Until = Readonly<Record<string, number>>;

/**
 * `until`: times from which analyses may be recalculated again, by store id. They are kept in the session storage, so
 * that they survive a reload of the page. `since`: start of the latest waiting time.
 */
const useWait = create(() => ({ since: 0, until: readUntil() }));

function readUntil(): Until {
  try {
    return JSON.parse(sessionStorage.getItem(storageKey) ?? '') as Until;
  } catch {
    return {};
  }
}

export function startWait(storeId: string, seconds: number) {
  const since = Date.now();
  const until = { ...useWait.getState().until, [storeId]: since + Math.max(1, seconds) * 1000 };
  useWait.setState({ since, until });
  try {
    sessionStorage.setItem(storageKey, JSON.stringify(until));
  } catch {
    // If the storage isn't available, a reload forgets the waiting time. The server then refuses a request that comes
    // too early.
  }
}

/** Returns the remaining waiting time in seconds, updated every second. */
export function useWaitSeconds(storeId: string): number {
  const { since, until } = useWait();
  const now = Math.max(since, useNow(1000));
  return Math.max(0, Math.ceil(((until[storeId] ?? 0) - now) / 1000));
}

/** Reads the waiting time from the server's error message, which contains "37 s" or "2 minutos". Returns seconds. */
export function retryWaitSeconds(message: string): number | undefined {
  const seconds = /(\d+)\s*s(?!\p{L})/u.exec(message)?.[1];
  const minutes = /(\d+)\s*minutos?/.exec(message)?.[1];
  if (seconds) return Number(seconds);
  return minutes ? Number(minutes) * 60 : undefined;
}

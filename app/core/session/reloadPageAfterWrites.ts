import type { QueryClient } from '@tanstack/react-query';
import { askAgainMs } from '@torvi/contracts';
import { showToastsAgain, unreadToasts } from '@torvi/ui';
import { isWriting } from '../api/client.ts';
import { tokenStore } from '../platform/tokenStore.ts';
import { recordsOf, type SavedCache } from '../query/savedCache.ts';

const lookAgainMs = 50;

/**
 * Data that a page hands over to the page after the reload. Kept in the tab's history, because the device's storage may
 * be unavailable.
 */
interface Estate {
  records: SavedCache;
  words: ReturnType<typeof unreadToasts>;
}

/**
 * Reloads the page once all writes are answered, or after `askAgainMs` at the latest. Absent `path`: the URL stays the
 * same.
 */
export async function reloadPageAfterWrites(client: QueryClient, path?: string) {
  const end = Date.now() + askAgainMs;
  const pause = () => new Promise((goOn) => setTimeout(goOn, lookAgainMs));
  // Waits at least once, because screens that close may still send changes.
  do await pause();
  while ((isWriting() || client.isMutating() > 0) && Date.now() < end);
  await tokenStore.isKept();
  // Waits for toasts about failed writes, which appear with a short delay.
  await pause();

  const estate: Estate = { records: recordsOf(client), words: unreadToasts() };
  history.replaceState({ ...history.state, usr: null, estate }, '', path);
  location.reload();
}

/**
 * Restores what `reloadPageAfterWrites` has kept: shows its toasts again, and returns its records. Undefined: there was
 * no such reload. Call this function once, when the app starts.
 */
export function restoreAfterReload(): SavedCache | undefined {
  const { estate, ...entry }: { estate?: Estate } = history.state ?? {};
  if (!estate) return undefined;
  history.replaceState(entry, '');
  showToastsAgain(estate.words);
  return estate.records;
}

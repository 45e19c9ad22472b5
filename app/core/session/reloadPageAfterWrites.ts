import type { QueryClient } from '@tanstack/react-query';
import { askAgainMs } from '@torvi/contracts';
import { showToastsAgain, unreadToasts } from '@torvi/ui';
import { isWriting } from '../api/client.ts';
import { tokenStore } from '../platform/tokenStore.ts';
import { recordsOf, type SavedCache } from '../query/savedCache.ts';

const lookAgainMs = 50;

/** What a page leaves to the one that takes its place. The tab's history keeps it, also where the device keeps nothing. */
interface Estate {
  records: SavedCache;
  words: ReturnType<typeof unreadToasts>;
}

/** Loads the page anew, there or where it has got to, once every press has its answer. */
export async function reloadPageAfterWrites(client: QueryClient, address?: string) {
  const end = Date.now() + askAgainMs;
  const pause = () => new Promise((goOn) => setTimeout(goOn, lookAgainMs));
  // At least once: screens that close send what they still hold.
  do await pause();
  while ((isWriting() || client.isMutating() > 0) && Date.now() < end);
  await tokenStore.isKept();
  // What has failed is told a moment later.
  await pause();

  const estate: Estate = { records: recordsOf(client), words: unreadToasts() };
  history.replaceState({ ...history.state, usr: null, estate }, '', address);
  location.reload();
}

/** Call once, at start. Nothing is left by an ordinary reload. */
export function restoreAfterReload(): SavedCache | undefined {
  const { estate, ...entry }: { estate?: Estate } = history.state ?? {};
  if (!estate) return undefined;
  history.replaceState(entry, '');
  showToastsAgain(estate.words);
  return estate.records;
}

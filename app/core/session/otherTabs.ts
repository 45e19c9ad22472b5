import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { useNavigate } from 'react-router';
import { hasUnsavedWork } from '../form/useUnsavedWork.ts';
import { paths } from '../navigation/paths.ts';
import { meKey, openStoreId, ownerOf, reopenSession } from './sessionCache.ts';

/** Tabs share the server's session. Whoever changes it tells the others whose it is now, if that is known. */
const channelName = 'tv.session';

export function tellOtherTabs(owner?: string) {
  if (!('BroadcastChannel' in globalThis)) return;
  const channel = new BroadcastChannel(channelName);
  channel.postMessage(owner);
  channel.close();
}

/** Follows what other tabs do to the session. */
export function useOtherTabs() {
  const client = useQueryClient();
  const navigate = useNavigate();

  const follow = useEffectEvent(async (owner: string | undefined) => {
    // The same person in the same store goes on with what is on screen.
    if (owner && owner === ownerOf(client)) await client.invalidateQueries({ queryKey: meKey });
    // What was on screen is nowhere in another store.
    else if (await isNowInOtherStore(client)) await navigate(paths.home, { replace: true });
  });

  useEffect(() => {
    if (!('BroadcastChannel' in globalThis)) return;
    const channel = new BroadcastChannel(channelName);
    // Its failure shows on the screen that follows.
    channel.onmessage = ({ data }) => void follow(data).catch(() => {});
    return () => channel.close();
  }, []);
}

/** Another tab has signed in, switched the store or signed out: no question could hold what is on screen. */
async function isNowInOtherStore(client: QueryClient): Promise<boolean> {
  const store = openStoreId(client);
  const losesWork = hasUnsavedWork();
  await reopenSession(client);
  const nextStore = openStoreId(client);
  if (!store || !nextStore || nextStore === store) return false;
  const loss = losesWork ? ' O que você digitava não foi salvo.' : '';
  toast.warning(`A loja foi trocada em outra aba.${loss}`);
  return true;
}

import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { AuthAnswer, Company, SessionRecord } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api, markNewSession } from '../api/client.ts';
import { ApiError, LostAnswer } from '../api/errors.ts';
import { shortResponseTimeoutMs } from '../api/sendRequest.ts';
import { endAllRetries } from '../api/sessionSignal.ts';
import { isFromRetry } from '../api/untilAnswered.ts';
import { hasUnsavedWork } from '../form/useUnsavedWork.ts';
import { paths } from '../navigation/paths.ts';
import { deviceStorage } from '../platform/deviceStorage.ts';
import { meKey, pageStoreId, tryClaimPage } from '../platform/pageOwner.ts';
import { tokenStore } from '../platform/tokenStore.ts';
import { keptOnDevice } from '../query/queryClient.ts';
import { reloadPageAfterWrites } from './reloadPageAfterWrites.ts';
import { signOutOnServer, signOutOwed } from './signOutOwed.ts';

/** Query for the session, which the device keeps. Null: nobody is signed in. */
export const meQuery = queryOptions({
  queryKey: meKey,
  queryFn: fetchMe,
  staleTime: 60_000,
  refetchOnMount: 'always',
  ...keptOnDevice,
});

/**
 * Storage key for the id of the current store. Set when the server didn't answer a request to switch to another store.
 * The server may have switched anyway, so the app switches back when it next loads the session.
 */
const storeKey = 'tv.store';

export async function switchStore(companyId: string): Promise<SessionRecord> {
  deviceStorage.set(storeKey, null);
  try {
    // Not retried, and with a short timeout, because nobody can sell during a switch. After a failure, the old store is
    // shown again at once.
    const options = { once: true, maxSilenceMs: shortResponseTimeoutMs };
    await api.post('/auth/switch-company', { companyId }, options);
    return await api.get<SessionRecord>('/auth/me', {}, { maxSilenceMs: shortResponseTimeoutMs });
  } catch (failure) {
    if (failure instanceof LostAnswer) deviceStorage.set(storeKey, pageStoreId() ?? companyId);
    throw failure;
  }
}

/**
 * Loads the session. Null: nobody is signed in. Throws when the server can't be reached or fails, so that the last
 * session stays in use.
 */
export async function fetchMe({
  client,
  signal,
}: {
  client: QueryClient;
  signal?: AbortSignal;
}): Promise<SessionRecord | null> {
  if (signOutOwed.isSet() && !(await signOutOnServer())) return null;
  try {
    const storeId = deviceStorage.get(storeKey);
    const options = { silent: true, ...(signal && { signal }) };
    const me = await (storeId
      ? switchStore(storeId)
      : api.get<SessionRecord>('/auth/me', {}, options));
    const closed = giveFreshPage(client, me);
    if (closed) {
      const loss = hasUnsavedWork() ? ' O que você estava digitando não foi salvo.' : '';
      toast.warning(`${newsOf(me, closed)}${loss}`);
    }
    return me;
  } catch (error) {
    if (error instanceof ApiError && error.status === 401) return null;
    throw error;
  }
}

/** Returns the message that tells the user why the session has changed. */
function newsOf({ user, companies }: SessionRecord, last: SessionRecord): string {
  if (user.id !== last.user.id) return `${user.name} entrou em outra aba.`;
  const { company } = last;
  const isShutOut = company && companies.every(({ id }) => id !== company.id);
  return isShutOut ? 'Seu acesso a esta loja terminou.' : 'A loja foi trocada em outra aba.';
}

export async function openSession(client: QueryClient, { me, token }: AuthAnswer): Promise<void> {
  if (token) tokenStore.set(token);
  if (!me) return;
  markNewSession();
  signOutOwed.clear();
  deviceStorage.set(storeKey, null);
  await writeMe(client, me);
}

/** Removes the session from this device. Other cached records stay until the next session opens. */
export async function closeSession(client: QueryClient): Promise<void> {
  endAllRetries();
  tokenStore.set(null);
  await writeMe(client, null);
}

// The session's own query stays in the cache: if it were removed, components that use it would keep the old record.
export function dropAllButMe(client: QueryClient) {
  client.removeQueries({ predicate: ({ queryKey }) => queryKey[0] !== meKey[0] });
}

/** Puts a changed store into the cached session, so that all screens show the change at once. */
export async function applyCompany(client: QueryClient, company: Company): Promise<void> {
  if (isFromRetry(company)) return client.invalidateQueries({ queryKey: meKey });
  // Cancels a running request, because its response may contain an older record.
  await client.cancelQueries({ queryKey: meKey });
  client.setQueryData<SessionRecord | null>(meKey, (me) =>
    me?.company?.id === company.id ? { ...me, company } : me,
  );
}

async function writeMe(client: QueryClient, me: SessionRecord | null) {
  // Cancels a running request, because its late response would replace this session.
  await client.cancelQueries({ queryKey: meKey });
  if (me) giveFreshPage(client, me);
  client.setQueryData(meKey, me);
}

/**
 * Reloads the page if the session belongs to another user or store. Returns the previous session if the reload closes a
 * screen in use.
 */
function giveFreshPage(client: QueryClient, me: SessionRecord): SessionRecord | undefined {
  const { data: last, dataUpdatedAt = 0 } = client.getQueryState<SessionRecord | null>(meKey) ?? {};
  const isOnItsWay = !tryClaimPage(last);
  if (isOnItsWay || tryClaimPage(me)) return undefined;
  endAllRetries();
  dropAllButMe(client);
  // Only a screen in use is replaced by the home page. A sign-in page chooses the next path itself, and a page that is
  // just opening keeps its URL.
  const closed = last && dataUpdatedAt >= performance.timeOrigin ? last : undefined;
  void reloadPageAfterWrites(client, closed && paths.home);
  return closed;
}

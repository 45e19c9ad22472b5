import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { AuthAnswer, Company, SessionRecord } from '@torvi/contracts';
import { abortLeaveSignals, toast } from '@torvi/ui';
import { api, markNewSession } from '../api/client.ts';
import { ApiError, LostAnswer } from '../api/errors.ts';
import { shortResponseTimeoutMs } from '../api/sendRequest.ts';
import { isLateAnswer } from '../api/untilAnswered.ts';
import { hasUnsavedWork } from '../form/useUnsavedWork.ts';
import { paths } from '../navigation/paths.ts';
import { deviceStorage } from '../platform/deviceStorage.ts';
import { tokenStore } from '../platform/tokenStore.ts';
import { keptOnDevice } from '../query/queryClient.ts';
import { claimPageFor, pageStoreId } from './pageOwner.ts';
import { reloadPageAfterWrites } from './reloadPageAfterWrites.ts';
import { signOutOnServer, signOutOwed } from './signOutOwed.ts';

export const meKey = ['me'] as const;

/** Who is signed in, kept in the cache; null when nobody is. */
export const meQuery = queryOptions({
  queryKey: meKey,
  queryFn: fetchMe,
  staleTime: 60_000,
  refetchOnMount: 'always',
  ...keptOnDevice,
});

/** The store that this device stays in, while nobody knows whether the session has left it. */
const storeKey = 'tv.store';

export async function switchStore(companyId: string): Promise<SessionRecord> {
  deviceStorage.set(storeKey, null);
  try {
    // Meanwhile nobody can sell: without a connection the old store is back at once.
    const options = { once: true, patienceMs: shortResponseTimeoutMs };
    await api.post('/auth/switch-company', { companyId }, options);
    return await api.get<SessionRecord>('/auth/me', {}, { patienceMs: shortResponseTimeoutMs });
  } catch (failure) {
    if (failure instanceof LostAnswer) deviceStorage.set(storeKey, pageStoreId() ?? companyId);
    throw failure;
  }
}

/** Null means signed out; every other failure leaves the last record in use. */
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
      const loss = hasUnsavedWork() ? ' O que você digitava não foi salvo.' : '';
      toast.warning(`${newsOf(me, closed)}${loss}`);
    }
    return me;
  } catch (error) {
    if (error instanceof ApiError && error.status === 401) return null;
    throw error;
  }
}

/** Why the session is another one than it was. */
function newsOf({ user, companies }: SessionRecord, last: SessionRecord): string {
  if (user.id !== last.user.id) return `${user.name} entrou em outra aba.`;
  const { company } = last;
  const isShutOut = company && companies.every(({ id }) => id !== company.id);
  return isShutOut ? 'Seu acesso a esta loja terminou.' : 'A loja foi trocada em outra aba.';
}

/** Installs the session that a call has opened. */
export async function openSession(client: QueryClient, { me, token }: AuthAnswer): Promise<void> {
  if (token) tokenStore.set(token);
  if (!me) return;
  markNewSession();
  signOutOwed.clear();
  deviceStorage.set(storeKey, null);
  await writeMe(client, me);
}

/** Forgets who was signed in. What the cache holds of them stays until the next session opens. */
export async function closeSession(client: QueryClient): Promise<void> {
  // What still waits for an answer must not be done in a colleague's name.
  abortLeaveSignals();
  tokenStore.set(null);
  await writeMe(client, null);
}

// Readers on screen would keep the old record if `me` itself were removed from the cache.
export function dropAllButMe(client: QueryClient) {
  client.removeQueries({ predicate: ({ queryKey }) => queryKey[0] !== meKey[0] });
}

/** Shows the store as a write has answered it, everywhere and at once. */
export async function applyCompany(client: QueryClient, company: Company): Promise<void> {
  if (isLateAnswer(company)) return client.invalidateQueries({ queryKey: meKey });
  // What is being read may be older than this answer.
  await client.cancelQueries({ queryKey: meKey });
  client.setQueryData<SessionRecord | null>(meKey, (me) =>
    me?.company?.id === company.id ? { ...me, company } : me,
  );
}

async function writeMe(client: QueryClient, me: SessionRecord | null) {
  // A slower answer to an earlier question must not replace this one.
  await client.cancelQueries({ queryKey: meKey });
  if (me) giveFreshPage(client, me);
  client.setQueryData(meKey, me);
}

/** Where the session isn't the page's own. Answers with the last one if a screen in use closes for it. */
function giveFreshPage(client: QueryClient, me: SessionRecord): SessionRecord | undefined {
  const { data: last, dataUpdatedAt = 0 } = client.getQueryState<SessionRecord | null>(meKey) ?? {};
  const isOnItsWay = !claimPageFor(last);
  if (isOnItsWay || claimPageFor(me)) return undefined;
  abortLeaveSignals();
  dropAllButMe(client);
  // Whoever signs in is led on by the page that did it, and an address that is just being opened stays.
  const closed = last && dataUpdatedAt >= performance.timeOrigin ? last : undefined;
  void reloadPageAfterWrites(client, closed && paths.home);
  return closed;
}

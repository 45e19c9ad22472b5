import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { AuthAnswer, Company, SessionRecord } from '@torvi/contracts';
import { leavePage } from '@torvi/ui';
import { api, beginSession } from '../api/client.ts';
import { ApiError } from '../api/errors.ts';
import { isLateAnswer } from '../api/untilAnswered.ts';
import { tokenStore } from '../platform/tokenStore.ts';
import { keptOnDevice } from '../query/queryClient.ts';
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
    const me = await api.get<SessionRecord>(
      '/auth/me',
      {},
      { silent: true, ...(signal && { signal }) },
    );
    dropOtherStores(client, me);
    return me;
  } catch (error) {
    if (error instanceof ApiError && error.status === 401) return null;
    throw error;
  }
}

/** Installs the session that a call has opened. */
export async function openSession(client: QueryClient, { me, token }: AuthAnswer): Promise<void> {
  if (token) tokenStore.set(token);
  if (!me) return;
  beginSession();
  signOutOwed.clear();
  await writeMe(client, me);
}

/** Forgets who was signed in. What the cache holds of them stays until the next session opens. */
export async function closeSession(client: QueryClient): Promise<void> {
  leavePage();
  tokenStore.set(null);
  await writeMe(client, null);
}

/** Asks the server anew who is signed in where; until it answers, no screen of the old store runs. */
export async function reopenSession(client: QueryClient): Promise<void> {
  // What still waits for an answer must not be done in a colleague's name.
  leavePage();
  dropAllButMe(client);
  await client.resetQueries({ queryKey: meKey }, { throwOnError: true });
}

// Readers on screen would keep the old record if `me` itself were removed from the cache.
export function dropAllButMe(client: QueryClient) {
  client.removeQueries({ predicate: ({ queryKey }) => queryKey[0] !== meKey[0] });
}

/**
 * Shows the store as a write has answered it, everywhere and at once. The answer may come late: by then
 * another store may be open, which it must not touch.
 */
export async function applyCompany(client: QueryClient, company: Company): Promise<void> {
  if (openStoreId(client) !== company.id) return;
  if (isLateAnswer(company)) return client.invalidateQueries({ queryKey: meKey });
  // What is being read may be older than this answer.
  await client.cancelQueries({ queryKey: meKey });
  client.setQueryData<SessionRecord | null>(meKey, (me) =>
    me?.company?.id === company.id ? { ...me, company } : me,
  );
}

export const openStoreId = (client: QueryClient) =>
  client.getQueryData<SessionRecord | null>(meKey)?.company?.id;

/** Who is signed in and where, in one word. */
export function ownerOf(client: QueryClient): string | undefined {
  const me = client.getQueryData<SessionRecord | null>(meKey);
  return me?.company ? `${me.user.id} ${me.company.id}` : undefined;
}

async function writeMe(client: QueryClient, me: SessionRecord | null) {
  // A slower answer to an earlier question must not replace this one.
  await client.cancelQueries({ queryKey: meKey });
  if (me) dropOtherStores(client, me);
  client.setQueryData(meKey, me);
}

/** Cache keys name no store: records of another user or store must be gone before `me` changes. */
function dropOtherStores(client: QueryClient, next: SessionRecord) {
  const last = client.getQueryData<SessionRecord | null>(meKey);
  const isSameStore = last?.user.id === next.user.id && last.company?.id === next.company?.id;
  if (!isSameStore) dropAllButMe(client);
}

import { createAsyncStoragePersister } from '@tanstack/query-async-storage-persister';
import { type DefaultOptions, MutationCache, QueryClient } from '@tanstack/react-query';
import type { PersistQueryClientOptions } from '@tanstack/react-query-persist-client';
import { toast } from '@torvi/ui';
import { del, get, set } from 'idb-keyval';
import { ApiError, errorMessage } from '../api/errors.ts';
import { ReauthCanceled } from '../session/ReauthCanceled.ts';

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: { persist?: boolean };
    /** A silent mutation shows its failure itself. */
    mutationMeta: { silent?: boolean };
  }
}

const week = 7 * 24 * 60 * 60 * 1000;

/** Spread into a query that must be there without a connection, also after a restart. */
export const keptOnDevice = { meta: { persist: true }, gcTime: Number.POSITIVE_INFINITY } as const;

const defaultOptions: DefaultOptions = {
  // The device's own idea of being online is often wrong: always try, and report what happened.
  queries: {
    networkMode: 'always',
    refetchOnReconnect: true,
    retry: (failures, error) => failures < 1 && mayPassByItself(error),
  },
  mutations: { networkMode: 'always', retry: false },
};

export function createQueryClient(): QueryClient {
  const mutationCache = new MutationCache({
    onError(error, _variables, _result, { meta }) {
      if (!meta?.silent && !(error instanceof ReauthCanceled)) toast.error(errorMessage(error));
    },
  });
  return new QueryClient({ defaultOptions, mutationCache });
}

const persister = createAsyncStoragePersister({
  key: 'tv.cache',
  storage: { getItem: (key) => get<string>(key), setItem: set, removeItem: del },
});

export const persistOptions: Omit<PersistQueryClientOptions, 'queryClient'> = {
  persister,
  buster: 'v1',
  maxAge: week,
  dehydrateOptions: {
    shouldDehydrateMutation: () => false,
    shouldDehydrateQuery: ({ meta, state }) =>
      meta?.persist === true && state.status === 'success' && state.data != null,
  },
  // Restored records stay, although no screen may use them for a while.
  hydrateOptions: { defaultOptions: { queries: { gcTime: keptOnDevice.gcTime } } },
};

/** Changes of the cache reach the device a moment later; a sign-out must not wait for that. */
export async function forgetSavedCache(): Promise<void> {
  await persister.removeClient();
}

function mayPassByItself(error: unknown): boolean {
  return error instanceof ApiError && (error.status === 0 || error.status >= 500);
}

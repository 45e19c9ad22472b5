import { type DefaultOptions, MutationCache, QueryClient } from '@tanstack/react-query';
import type { PersistQueryClientOptions } from '@tanstack/react-query-persist-client';
import { toast } from '@torvi/ui';
import { ApiError, errorMessage } from '../api/errors.ts';
import { ReauthCanceled } from '../session/ReauthCanceled.ts';
import { savedCache } from './savedCache.ts';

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
  // Nobody reads a finished one again, and a day at the counter has hundreds.
  mutations: { networkMode: 'always', retry: false, gcTime: 1_000 },
};

export function createQueryClient(): QueryClient {
  const mutationCache = new MutationCache({
    onError(error, _variables, _result, { meta }) {
      if (!meta?.silent && !(error instanceof ReauthCanceled)) toast.error(errorMessage(error));
    },
  });
  return new QueryClient({ defaultOptions, mutationCache });
}

/** Changes with the form of what the device keeps: older records are of no use then. */
export const cacheVersion = 'v1';

export const persistOptions: Omit<PersistQueryClientOptions, 'queryClient'> = {
  persister: savedCache,
  buster: cacheVersion,
  maxAge: week,
  dehydrateOptions: {
    shouldDehydrateMutation: () => false,
    // Also when the last refresh failed: without a connection all of them do.
    shouldDehydrateQuery: ({ meta, state }) => meta?.persist === true && state.data != null,
  },
  // Restored records stay, although no screen may use them for a while.
  hydrateOptions: { defaultOptions: { queries: { gcTime: keptOnDevice.gcTime } } },
};

/** Changes of the cache reach the device a moment later; a sign-out must not wait for that. */
export async function forgetSavedCache(): Promise<void> {
  await savedCache.removeClient();
}

function mayPassByItself(error: unknown): boolean {
  return error instanceof ApiError && (error.status === 0 || error.status >= 500);
}

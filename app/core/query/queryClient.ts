import {
  type DefaultOptions,
  MutationCache,
  type MutationMeta,
  notifyManager,
  QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { ApiError, shownOnScreen, takeErrorMessage, UnknownOutcome } from '../api/errors.ts';
import { isLateAnswer } from '../api/untilAnswered.ts';
import { resetPageOwner } from '../session/pageOwner.ts';
import { ReauthCanceled } from '../session/ReauthCanceled.ts';
import { type CacheArea, refreshAfterWrite } from './changedBy.ts';
import { noteWrite, settleWrite } from './unsureWrites.ts';

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: { persist?: boolean };
    mutationMeta: {
      /** Any other failure is a toast, unless its screen has `shown` it. */
      failsUnheard?: boolean;
      /** The areas that it changes: `changedBy` has them. They are read again afterwards. */
      changes?: readonly CacheArea[];
      /** They are read again after a refusal too: somebody else may have been faster. */
      alsoWhenRefused?: boolean;
      /** For an answer that holds a record as it is now: its key, and the record. It is not read again. */
      record?: (answer: never) => readonly [QueryKey, unknown];
    };
  }
}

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
  const recordIn = (answer: unknown, meta: MutationMeta | undefined) =>
    meta?.record?.(answer as never);
  const mutationCache = new MutationCache({
    async onSuccess(answer, _variables, _result, mutation) {
      settleWrite(mutation);
      const record = recordIn(answer, mutation.meta);
      if (!record) return;
      if (isLateAnswer(answer)) {
        void client.invalidateQueries({ queryKey: record[0], exact: true });
        return;
      }
      // An answer that is on its way would bring back the record as it was.
      await client.cancelQueries({ queryKey: record[0], exact: true });
      client.setQueryData(...record);
    },
    onSettled(answer, failure, _variables, _result, { meta }) {
      const record = failure || isLateAnswer(answer) ? undefined : recordIn(answer, meta);
      refreshAfterWrite(client, meta?.changes ?? [], {
        failure,
        isFresh: record?.[0],
        alsoWhenRefused: meta?.alsoWhenRefused,
      });
    },
  });
  const client = new QueryClient({ defaultOptions, mutationCache });
  resetPageOwner();
  mutationCache.subscribe((event) => {
    if (event.type !== 'updated') return;
    const { action, mutation } = event;
    const { changes, failsUnheard } = mutation.meta ?? {};
    if (action.type === 'pending' && changes && !failsUnheard) noteWrite(mutation);
    if (action.type !== 'error') return;
    const { error } = action;
    const isTold = settleWrite(mutation, error instanceof UnknownOutcome);
    if (isTold || failsUnheard || error instanceof ReauthCanceled) return;
    const tell = () => shownOnScreen.has(error) || toast.error(takeErrorMessage(error));
    // Its screen speaks first: in the callbacks of the write, or when it is next drawn, with the failure in it.
    notifyManager.schedule(() => setTimeout(tell));
  });
  return client;
}

/** Stays for a new field, which `olderRecords.ts` adds: a device without its records can't sell offline. */
export const cacheVersion = 'v1';

function mayPassByItself(error: unknown): boolean {
  return error instanceof ApiError && (error.status === 0 || error.status >= 500);
}

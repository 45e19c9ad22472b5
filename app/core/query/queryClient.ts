import {
  type DefaultOptions,
  MutationCache,
  type MutationMeta,
  notifyManager,
  QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { ApiError, shownOnScreen, takeErrorMessage } from '../api/errors.ts';
import { ReauthCanceled } from '../api/ReauthCanceled.ts';
import { isChangedMeanwhile } from '../api/seenValues.ts';
import { isFromRetry } from '../api/untilAnswered.ts';
import { isSwitchingStore, resetPageOwner } from '../platform/pageOwner.ts';
import { type CacheArea, refreshAfterWrite } from './changedBy.ts';
import { noteWrite, settleWrite } from './unsureWrites.ts';

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: { persist?: boolean };
    mutationMeta: {
      /** Whether a failure shows no toast. Otherwise a toast appears, unless the screen already shows the failure. */
      failsUnheard?: boolean;
      /** Cache areas that the write changes, from `changedBy`. Their records are loaded again afterwards. */
      changes?: readonly CacheArea[];
      /**
       * Whether these areas are loaded again even if the server refused the write, because somebody else may have
       * changed them first.
       */
      alsoWhenRefused?: boolean;
      /**
       * Returns the query key and the content of the record in a response. The record is put into the cache, and isn't
       * loaded again.
       */
      record?: (answer: never) => readonly [QueryKey, unknown];
    };
  }
}

/** Query options for data that must be available offline, even after a restart. */
export const keptOnDevice = { meta: { persist: true }, gcTime: Number.POSITIVE_INFINITY } as const;

const defaultOptions: DefaultOptions = {
  // Sends requests even if the browser reports that the device is offline, because this report is often wrong.
  queries: {
    networkMode: 'always',
    refetchOnReconnect: true,
    retry: (failures, error) => failures < 1 && mayPassByItself(error),
  },
  // Removes finished mutations after a second. They aren't needed any more, and a busy day has hundreds of them.
  mutations: { networkMode: 'always', retry: false, gcTime: 1_000 },
};

/** Id of the toast about a colleague's change. It disappears when the user has repeated the write. */
const changedToast = 'changed-meanwhile';

export function createQueryClient(): QueryClient {
  const recordIn = (answer: unknown, meta: MutationMeta | undefined) =>
    meta?.record?.(answer as never);
  const mutationCache = new MutationCache({
    async onSuccess(answer, _variables, _result, mutation) {
      settleWrite(mutation);
      toast.dismiss(changedToast);
      const record = recordIn(answer, mutation.meta);
      if (!record) return;
      if (isFromRetry(answer)) {
        void client.invalidateQueries({ queryKey: record[0], exact: true });
        return;
      }
      // Cancels running requests, because their responses may contain an older record.
      await client.cancelQueries({ queryKey: record[0], exact: true });
      client.setQueryData(...record);
    },
    onSettled(answer, failure, _variables, _result, { meta }) {
      const record = failure || isFromRetry(answer) ? undefined : recordIn(answer, meta);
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
    if (failsUnheard) return;
    if (action.type === 'pending' && changes) noteWrite(mutation);
    if (action.type !== 'error') return;
    const { error } = action;
    function tell() {
      const isShown = error instanceof ReauthCanceled || shownOnScreen.has(error);
      const staysOnScreen = settleWrite(mutation, { error, isShown });
      // The message belongs to the page's store. In another store, only a toast tells the user.
      if (isShown || (staysOnScreen && !isSwitchingStore(client))) return;
      // Longer than usual, because the user has to compare the screen with the message.
      const options = isChangedMeanwhile(error) ? { id: changedToast, duration: 8_000 } : {};
      toast.error(takeErrorMessage(error), options);
    }
    // Delayed, so that the screen can show the failure first, in its callbacks or at its next render.
    notifyManager.schedule(() => setTimeout(tell));
  });
  return client;
}

/**
 * Version of the records cached on devices. Don't change the version for a new field, which `migrateCachedSession` can
 * add: a device without its cached records can't sell offline.
 */
export const cacheVersion = 'v1';

function mayPassByItself(error: unknown): boolean {
  return error instanceof ApiError && (error.status === 0 || error.status >= 500);
}

import { useIsMutating, useMutation } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { ApiError, takeErrorMessage } from '#core/api/errors.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { retryWaitSeconds, startWait, useWaitSeconds } from './refreshWait.ts';

const usualWaitSeconds = 120;

const mutationKey = ['intelligence', 'refresh'];

/** Has everything worked out again with the sales of the moment, which the server does every two minutes. */
export function useRecalculation() {
  const storeId = useMe().company.id;
  const { mutate } = useMutation({
    mutationKey,
    mutationFn: () => api.post('/intelligence/refresh'),
    onSuccess() {
      startWait(storeId, usualWaitSeconds);
      toast.success('Pronto. Os números foram recalculados com as vendas de agora.');
    },
    onError(error) {
      if (error instanceof ApiError && error.code === 'RATE_LIMITED') {
        startWait(storeId, retryWaitSeconds(error.message) || usualWaitSeconds);
        toast(takeErrorMessage(error));
      }
    },
    meta: { changes: changedBy.analyses },
  });
  // Whichever tab it was asked for in.
  const isRunning = useIsMutating({ mutationKey }) > 0;
  return { recalculate: () => mutate(), isRunning, waitSeconds: useWaitSeconds(storeId) };
}

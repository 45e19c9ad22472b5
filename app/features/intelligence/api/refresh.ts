import { useIsMutating, useMutation } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { ApiError, takeErrorMessage } from '#core/api/errors.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { retryWaitSeconds, startWait, useWaitSeconds } from './refreshWait.ts';

const usualWaitSeconds = 120;

const mutationKey = ['intelligence', 'refresh'];

/** Asks the server to recalculate all analyses with the latest sales. The server allows this every two minutes. */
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
  // Also true if the recalculation was started on another tab of the page.
  const isRunning = useIsMutating({ mutationKey }) > 0;
  return { recalculate: () => mutate(), isRunning, waitSeconds: useWaitSeconds(storeId) };
}

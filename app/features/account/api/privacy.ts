import { useMutation } from '@tanstack/react-query';
import type { StoreDeletion } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';

/*
  These mutations change data that the `me` request returns. Each mutation stays pending until `me` has been loaded
  again. `me` is loaded even after a failed request, because the server may have saved the change nevertheless.
*/

export function useSetSupportAccess() {
  const { refresh } = useAuth();
  return useMutation({
    mutationFn: (allow: boolean) => api.patch<unknown>('/company/support-access', { allow }),
    onSettled: refresh,
  });
}

export function useScheduleStoreDeletion() {
  const { refresh } = useAuth();
  return useMutation({
    mutationFn: (wish: StoreDeletion) => api.post<unknown>('/company/deletion', wish),
    onSettled: refresh,
  });
}

export function useCancelStoreDeletion() {
  const { refresh } = useAuth();
  return useMutation({
    mutationFn: () => api.del<unknown>('/company/deletion'),
    onSettled: refresh,
  });
}

export function useDownloadStoreData() {
  return useMutation({
    mutationFn: () => {
      const day = new Date().toISOString().slice(0, 10);
      return api.download('/company/data-export', {}, `dados-da-loja-${day}.json`);
    },
  });
}

import { useMutation, useQueryClient } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { refreshNotifications } from './refreshNotifications.ts';

export function useMarkAllNotificationsRead() {
  const cache = useQueryClient();
  const { mutate, isPending } = useMutation({
    mutationFn: () => api.post<{ count: number }>('/notifications/read-all'),
    onSuccess: async ({ count }) => {
      await refreshNotifications(cache);
      toast.success(count > 0 ? 'Tudo marcado como lido.' : 'Nada novo por aqui.');
    },
  });
  return { run: () => mutate(), pending: isPending };
}

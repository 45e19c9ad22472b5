import { useMutation, useQueryClient } from '@tanstack/react-query';
import type { NotificationRecord } from '@torvi/contracts';
import { useNavigate } from 'react-router';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { refreshNotifications } from './refreshNotifications.ts';

/** Returns a function that marks a notification as read and opens its link. */
export function useOpenNotification() {
  const cache = useQueryClient();
  const navigate = useNavigate();
  const { mutate: markRead } = useMutation({
    mutationFn: (id: string) => api.post(apiPath`/notifications/${id}/read`),
    meta: { failsUnheard: true }, // No toast is needed: after a failure, the notification just stays unread.
    onSuccess: () => refreshNotifications(cache),
  });

  return ({ id, readAt, link }: NotificationRecord) => {
    if (!readAt) markRead(id);
    if (!link) return;
    if (/^https?:\/\//i.test(link)) window.open(link, '_blank', 'noopener');
    else void navigate(link);
  };
}

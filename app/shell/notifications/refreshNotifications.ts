import type { QueryClient } from '@tanstack/react-query';
import { meKey } from '#core/session/sessionCache.ts';
import { notificationsKey } from './notificationQueries.ts';

/** The session record carries the count of the unread ones, so the lists and the bell agree. */
export function refreshNotifications(cache: QueryClient) {
  return Promise.all([
    cache.invalidateQueries({ queryKey: notificationsKey }),
    cache.invalidateQueries({ queryKey: meKey }),
  ]);
}

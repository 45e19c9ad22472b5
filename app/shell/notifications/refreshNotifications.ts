import type { QueryClient } from '@tanstack/react-query';
import { meKey } from '#core/platform/pageOwner.ts';
import { notificationsKey } from './notificationQueries.ts';

/** Loads the notifications again, and the session, which has the number of unread ones. */
export function refreshNotifications(cache: QueryClient) {
  return Promise.all([
    cache.invalidateQueries({ queryKey: notificationsKey }),
    cache.invalidateQueries({ queryKey: meKey }),
  ]);
}

/*
 * Defines the queries for notifications, a short one for the popover and a paged one for the full
 * page.
 */
import { queryOptions } from '@tanstack/react-query';
import type { NotificationList, NotificationRecord } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';

/**
 * Both query keys start with this one, so outdating it reaches them together.
 */
export const notificationsKey = ['notifications'];

export type NotificationFilter = 'all' | 'unread';

/** Query for the latest notifications, which the popover shows. */
export const latestNotifications = queryOptions({
  queryKey: [...notificationsKey, 'latest'],
  queryFn: ({ signal }) => api.get<NotificationList>('/notifications', { pageSize: 8 }, { signal }),
  staleTime: 10_000,
});

/**
 * Each filter has a cache entry of its own, apart from "latest".
 */
export function useNotifications(filter: NotificationFilter) {
  return usePagedQuery<NotificationRecord, NotificationList>({
    queryKey: [...notificationsKey, filter],
    path: '/notifications',
    filters: { unread: filter === 'unread' || null },
    pageSize: 30,
  });
}

import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query';
import { type NotificationList, nextPage } from '@torvi/contracts';
import { api } from '#core/api/client.ts';

export const notificationsKey = ['notifications'];

export type NotificationFilter = 'all' | 'unread';

/** The few that the bell shows. */
export const latestNotifications = queryOptions({
  queryKey: [...notificationsKey, 'latest'],
  queryFn: ({ signal }) => api.get<NotificationList>('/notifications', { pageSize: 8 }, { signal }),
  staleTime: 10_000,
});

/** All of them, page by page. */
export const allNotifications = (filter: NotificationFilter) =>
  infiniteQueryOptions({
    queryKey: [...notificationsKey, filter],
    queryFn: ({ pageParam, signal }) =>
      api.get<NotificationList>(
        '/notifications',
        { unread: filter === 'unread' || null, page: pageParam, pageSize: 30 },
        { signal },
      ),
    initialPageParam: 1,
    getNextPageParam: nextPage,
  });

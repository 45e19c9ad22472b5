import { useInfiniteQuery } from '@tanstack/react-query';
import { countText, SegmentedControl } from '@torvi/ui';
import { useState } from 'react';
import { useScrollToTopOnNavigate } from '#core/browser/useScrollToTopOnNavigate.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import Checks from '~icons/ph/checks-bold';
import { NotificationList } from './NotificationList.tsx';
import { allNotifications, type NotificationFilter } from './notificationQueries.ts';
import { useMarkAllNotificationsRead } from './useMarkAllNotificationsRead.ts';

export function NotificationsPage() {
  useScrollToTopOnNavigate();
  const [filter, setFilter] = useState<NotificationFilter>('all');
  const { data } = useInfiniteQuery(allNotifications(filter));
  // The session knows the count too, so nothing jumps while the other filter loads.
  const { unreadNotifications } = useMe();
  const unread = data?.pages[0]?.unread ?? unreadNotifications;
  const markAllRead = useMarkAllNotificationsRead();

  return (
    <PageScaffold
      title="Notificações"
      width="md"
      actions={
        unread > 0 && (
          <HeaderAction
            showLabel
            label="Marcar todas como lidas"
            icon={<Checks />}
            disabled={markAllRead.pending}
            onClick={markAllRead.run}
          />
        )
      }
    >
      <SegmentedControl
        aria-label="Filtrar notificações"
        value={filter}
        onChange={setFilter}
        options={[
          { value: 'all', label: 'Todas' },
          { value: 'unread', label: `Não lidas${unread > 0 ? ` (${countText(unread)})` : ''}` },
        ]}
        className="mb-4"
      />
      <NotificationList filter={filter} />
    </PageScaffold>
  );
}

/*
 * Shows the notifications page with a filter, a button that marks all as read, and the list
 * itself. The chosen filter goes into `useNotifications`, whose result supplies both the rows and
 * the unread count. That count decides whether the button appears and what the label of the second
 * filter says.
 */
import {
  Card,
  countText,
  EmptyState,
  IlloSuccess,
  ListSkeleton,
  SegmentedControl,
} from '@torvi/ui';
import { useState } from 'react';
import { useScrollToTopOnNavigate } from '#core/browser/useScrollToTopOnNavigate.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import Bell from '~icons/ph/bell-fill';
import Checks from '~icons/ph/checks-bold';
import { NotificationItem } from './NotificationItem.tsx';
import { type NotificationFilter, useNotifications } from './notificationQueries.ts';
import { useMarkAllNotificationsRead } from './useMarkAllNotificationsRead.ts';
import { useOpenNotification } from './useOpenNotification.ts';

export function NotificationsPage() {
  useScrollToTopOnNavigate();
  // Kept in the component only, so the page starts with all notifications each time it is mounted.
  const [filter, setFilter] = useState<NotificationFilter>('all');
  const list = useNotifications(filter);
  // Until the list has loaded, the count comes from the session, so that the layout doesn't jump.
  const { unreadNotifications } = useMe();
  // `??` lets a loaded count of 0 stand, where `||` would fall back to the session's count. The
  // first page is enough, because the count is not a sum over the pages.
  const unread = list.data?.pages[0]?.unread ?? unreadNotifications;
  // Passed to the items as it is, since there is no popover to close here.
  const open = useOpenNotification();
  // `pending` disables the button while the request runs, so a second click can't send it again.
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
      <ReadList
        list={list}
        what="as notificações"
        skeleton={<ListSkeleton />}
        empty={filter === 'unread' ? <AllRead /> : <NoneYet />}
        pagesByButton
      >
        {(notifications) => (
          <Card className="divide-y divide-line">
            {notifications.map((notification) => (
              <NotificationItem key={notification.id} n={notification} onOpen={open} />
            ))}
          </Card>
        )}
      </ReadList>
    </PageScaffold>
  );
}

/**
 * Shown for an empty "unread" filter, where older notifications that have been read may still
 * exist.
 */
function AllRead() {
  return (
    <EmptyState
      illustration={<IlloSuccess />}
      title="Tudo em dia!"
      description="Você já viu todas as notificações."
    />
  );
}

/**
 * Shown when the list is empty without a filter.
 */
function NoneYet() {
  return (
    <EmptyState
      icon={<Bell />}
      title="Nenhuma notificação ainda"
      description="Novos pedidos do catálogo e avisos de estoque baixo aparecem aqui."
    />
  );
}

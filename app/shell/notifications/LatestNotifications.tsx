/*
 * Loads the latest notifications and leaves it to `ReadList` to choose between skeleton, empty
 * state and rows. The popover's header reads the same query, so its count and these rows come from
 * one cache entry.
 */
import { useQuery } from '@tanstack/react-query';
import { EmptyState, ListSkeleton } from '@torvi/ui';
import { ReadList } from '#core/page/ReadList.tsx';
import Bell from '~icons/ph/bell-fill';
import { NotificationItem } from './NotificationItem.tsx';
import { latestNotifications } from './notificationQueries.ts';
import { useOpenNotification } from './useOpenNotification.ts';

/** Shows the list in the notifications popover. Opening a notification closes the popover. */
export function LatestNotifications({ onClose }: { onClose: () => void }) {
  const open = useOpenNotification();
  return (
    <ReadList
      list={useQuery(latestNotifications)}
      what="as notificações"
      flush
      skeleton={<ListSkeleton rows={3} label="Carregando notificações" />}
      empty={
        <EmptyState
          compact
          icon={<Bell />}
          title="Nada por aqui ainda"
          description="Novos pedidos do catálogo e avisos de estoque baixo aparecem aqui."
        />
      }
    >
      {(notifications) => (
        <div className="divide-y divide-line">
          {notifications.map((notification) => (
            <NotificationItem
              key={notification.id}
              n={notification}
              compact
              onOpen={(opened) => {
                // The bell closes the popover when the path changes, but a notification may lead
                // to the page that is already open. Closing it here covers that case too.
                onClose();
                open(opened);
              }}
            />
          ))}
        </div>
      )}
    </ReadList>
  );
}

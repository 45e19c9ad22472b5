import { useQuery } from '@tanstack/react-query';
import { EmptyState, ListSkeleton } from '@torvi/ui';
import { errorMessage } from '#core/api/errors.ts';
import Bell from '~icons/ph/bell-fill';
import { NotificationItem } from './NotificationItem.tsx';
import { latestNotifications } from './notificationQueries.ts';
import { useOpenNotification } from './useOpenNotification.ts';

/** The list inside the popover, which closes as one of them is opened. */
export function LatestNotifications({ onClose }: { onClose: () => void }) {
  const list = useQuery(latestNotifications);
  const open = useOpenNotification();

  if (list.isPending) return <ListSkeleton rows={3} label="Carregando notificações" />;
  if (list.isLoadingError) {
    return (
      <p role="alert" className="px-4 py-6 text-center text-label text-ink-2">
        {errorMessage(list.error)}
      </p>
    );
  }
  if (list.data.items.length === 0) {
    return (
      <EmptyState
        compact
        icon={<Bell />}
        title="Nada por aqui ainda"
        description="Novos pedidos do catálogo e avisos de estoque baixo aparecem aqui."
      />
    );
  }
  return (
    <div className="divide-y divide-line">
      {list.data.items.map((notification) => (
        <NotificationItem
          key={notification.id}
          n={notification}
          compact
          onOpen={(opened) => {
            onClose();
            open(opened);
          }}
        />
      ))}
    </div>
  );
}

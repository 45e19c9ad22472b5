/*
 * Shows the notifications that match a filter, with a button that loads further pages. The states
 * are checked in order: first load running, first load failed, nothing found, and then the list.
 * An error while loading a further page appears below the rows that are already there.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { Button, Card, EmptyState, IlloSuccess, ListSkeleton } from '@torvi/ui';
import { errorMessage } from '#core/api/errors.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import Bell from '~icons/ph/bell-fill';
import { NotificationItem } from './NotificationItem.tsx';
import { allNotifications, type NotificationFilter } from './notificationQueries.ts';
import { useOpenNotification } from './useOpenNotification.ts';

export function NotificationList({ filter }: { filter: NotificationFilter }) {
  const list = useInfiniteQuery(allNotifications(filter));
  const open = useOpenNotification();

  // This check and the next one must come before `list.data` is read, because there is no data
  // until a first load has succeeded.
  if (list.isPending) {
    return (
      <Card>
        <ListSkeleton />
      </Card>
    );
  }
  // True only if there is no data to show. When a later load fails, the rows stay on the screen.
  if (list.isLoadingError) {
    return (
      <LoadError
        title="Não foi possível carregar as notificações"
        error={list.error}
        onRetry={list.refetch}
      />
    );
  }

  // One that arrived in between moves the last of a page to the next one.
  const notifications = new Map(
    list.data.pages.flatMap(({ items }) => items.map((item) => [item.id, item])),
  );
  // The map holds each id once: if notification 7 ends page 1 and also starts page 2, it is shown
  // once, in its first place. An empty result under "unread" means that all are read, not that
  // there are none.
  if (notifications.size === 0) return filter === 'unread' ? <AllRead /> : <NoneYet />;

  return (
    <>
      <Card className="divide-y divide-line">
        {Array.from(notifications.values(), (notification) => (
          <NotificationItem key={notification.id} n={notification} onOpen={open} />
        ))}
      </Card>
      {list.isFetchNextPageError && (
        <p role="alert" className="mt-4 text-center text-label text-danger">
          {errorMessage(list.error)}
        </p>
      )}
      {list.hasNextPage && (
        <Button
          variant="outline"
          loading={list.isFetchingNextPage}
          onClick={() => list.fetchNextPage()}
          className="mx-auto mt-4 flex"
        >
          Carregar mais
        </Button>
      )}
    </>
  );
}

function AllRead() {
  return (
    <EmptyState
      illustration={<IlloSuccess />}
      title="Tudo em dia!"
      description="Você já viu todas as notificações."
    />
  );
}

function NoneYet() {
  return (
    <EmptyState
      icon={<Bell />}
      title="Nenhuma notificação ainda"
      description="Novos pedidos do catálogo e avisos de estoque baixo aparecem aqui."
    />
  );
}

/*
 * Lays out the popover of the notifications button: a header with the unread count, the latest
 * notifications and a link to the full page. Only the middle part scrolls, so header and link stay
 * in view. The open state belongs to the parent, and the content asks for closing through
 * `onClose`.
 */
import { Popover } from '@base-ui/react/popover';
import { useQuery } from '@tanstack/react-query';
import { Badge, Button, countText } from '@torvi/ui';
import { useRef } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import Checks from '~icons/ph/checks-bold';
import { LatestNotifications } from './LatestNotifications.tsx';
import { latestNotifications } from './notificationQueries.ts';
import { useMarkAllNotificationsRead } from './useMarkAllNotificationsRead.ts';

interface NotificationsPopoverProps {
  /**
   * The link needs this too: on the notifications page itself it doesn't change the path, so the
   * popover would stay open.
   */
  onClose: () => void;
}

export function NotificationsPopover({ onClose }: NotificationsPopoverProps) {
  // Receives the focus on opening, so that it doesn't land on the first button. With a `tabIndex`
  // of -1, the heading can take focus from code but isn't a stop for the Tab key.
  const heading = useRef<HTMLHeadingElement>(null);
  return (
    <Popover.Portal>
      <Popover.Positioner align="end" sideOffset={12} collisionPadding={8} className="z-menu">
        <Popover.Popup
          initialFocus={heading}
          className="pop-in flex max-h-[min(35rem,calc(100dvh-5rem))] w-98 flex-col overflow-clip rounded-2xl border border-line bg-elevated text-ink shadow-float outline-none"
        >
          <header className="flex h-14 shrink-0 items-center gap-2 border-b border-line pr-2.5 pl-4">
            <Popover.Title
              ref={heading}
              tabIndex={-1}
              className="text-title font-semibold outline-none"
            >
              Notificações
            </Popover.Title>
            <UnreadTools />
          </header>
          <div className="min-h-0 grow overflow-y-auto">
            <LatestNotifications onClose={onClose} />
          </div>
          <Link
            to={paths.notifications}
            onClick={onClose}
            className="flex h-12 shrink-0 items-center justify-center border-t border-line text-label font-semibold text-primary-strong -outline-offset-2 transition-colors duration-fast hover:bg-surface-2"
          >
            Ver todas as notificações
          </Link>
        </Popover.Popup>
      </Popover.Positioner>
    </Popover.Portal>
  );
}

/**
 * Reads the query that `LatestNotifications` also uses, so both share one cache entry.
 */
function UnreadTools() {
  // Counts as 0 until the query has loaded, which keeps the badge and the button hidden until
  // then.
  const unread = useQuery(latestNotifications).data?.unread ?? 0;
  const { run, pending } = useMarkAllNotificationsRead();
  // Must stay below the hooks, which React needs to run in the same order on each render.
  if (unread === 0) return null;
  return (
    <>
      <Badge tone="primary">{countText(unread)}</Badge>
      <Button
        variant="ghost"
        size="sm"
        leftIcon={<Checks aria-hidden="true" />}
        loading={pending}
        onClick={run}
        className="ml-auto"
      >
        Marcar como lidas
      </Button>
    </>
  );
}

import { Popover } from '@base-ui/react/popover';
import { IconButton } from '@torvi/ui';
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useMe } from '#core/session/AuthProvider.tsx';
import Bell from '~icons/ph/bell';
import { bellName } from './bellName.ts';
import { NotificationsPopover } from './NotificationsPopover.tsx';

/** The bell of the desktop layout, with the latest notifications under it. */
export function NotificationBell() {
  const { unreadNotifications } = useMe();
  const { pathname } = useLocation();
  // The page it was opened on: any other one closes it.
  const [openOn, setOpenOn] = useState<string | null>(null);

  return (
    <Popover.Root
      open={openOn === pathname}
      onOpenChange={(isOpen) => setOpenOn(isOpen ? pathname : null)}
    >
      <Popover.Trigger
        render={<IconButton badge={unreadNotifications} className="data-popup-open:bg-surface-2" />}
        aria-label={bellName(unreadNotifications)}
        title="Notificações"
      >
        <Bell />
      </Popover.Trigger>
      <NotificationsPopover onClose={() => setOpenOn(null)} />
    </Popover.Root>
  );
}

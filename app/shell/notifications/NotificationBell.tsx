import { Popover } from '@base-ui/react/popover';
import { IconButton } from '@torvi/ui';
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useMe } from '#core/session/AuthProvider.tsx';
import Bell from '~icons/ph/bell';
import { bellName } from './bellName.ts';
import { NotificationsPopover } from './NotificationsPopover.tsx';

/** Shows the notifications button of the desktop layout, which opens a popover with the latest ones. */
export function NotificationBell() {
  const { unreadNotifications } = useMe();
  const { pathname } = useLocation();
  // Path of the page on which the popover was opened. Going to another page closes the popover.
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

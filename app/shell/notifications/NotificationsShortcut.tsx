import { IconButton } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Bell from '~icons/ph/bell';
import { bellName } from './bellName.ts';

/**
 * Shows the notifications button of narrow layouts. It opens the notifications page, because there is no room for a
 * popover.
 */
export function NotificationsShortcut() {
  const { unreadNotifications } = useMe();
  const navigate = useNavigate();
  return (
    <IconButton
      variant="on-dark"
      aria-label={bellName(unreadNotifications)}
      badge={unreadNotifications}
      onClick={() => navigate(paths.notifications)}
    >
      <Bell />
    </IconButton>
  );
}

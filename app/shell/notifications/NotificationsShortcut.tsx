import { IconButton } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Bell from '~icons/ph/bell';
import { bellName } from './bellName.ts';

/** The bell of narrow layouts, which have no room for a list under it. */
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

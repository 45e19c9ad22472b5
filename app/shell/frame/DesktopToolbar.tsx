import { buttonClasses, ThemeSwitch } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import Plus from '~icons/ph/plus-bold';
import { NotificationBell } from '../notifications/NotificationBell.tsx';
import { AccountMenu } from './AccountMenu.tsx';
import { SearchButton } from './SearchButton.tsx';

/** Shows the buttons at the right of every page header on the desktop layout. */
export function DesktopToolbar() {
  const canSell = usePermission('sales.create');
  return (
    <div className="flex items-center gap-2">
      <SearchButton />
      {canSell && (
        <Link to={paths.sell} className={buttonClasses({ variant: 'dark', size: 'sm' })}>
          <Plus aria-hidden="true" />
          Nova venda
        </Link>
      )}
      <NotificationBell />
      <ThemeSwitch variant="icon" />
      <AccountMenu />
    </div>
  );
}

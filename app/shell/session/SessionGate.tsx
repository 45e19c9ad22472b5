import { Button, ConfirmProvider, EmptyState, IlloOffline, lateScreen } from '@torvi/ui';
import { useEffect } from 'react';
import { Navigate, Outlet, useLocation } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { tellUnsureWrites } from '#core/query/unsureWrites.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { usePrefetchSaleData } from '#features/pos/api/usePrefetchSaleData.ts';
import { useOutboxSync } from '#features/pos/outbox/useOutboxSync.ts';
import { useUnseenReceipt } from '#features/pos/outbox/useUnseenReceipt.ts';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import { useLiveEvents } from '../live/useLiveEvents.ts';
import { BootScreen } from './BootScreen.tsx';
import { CenteredPage } from './CenteredPage.tsx';

const StoreChoice = lateScreen(
  async () => (await import('./StoreChoice.tsx')).StoreChoice,
  <BootScreen />,
);

/**
 * Shows the pages behind the sign-in. Without a session, redirects to the sign-in page; if the server can't be reached,
 * says so.
 */
export function SessionGate() {
  const { me, isLoading, unreachable } = useAuth();
  const { pathname, search, hash } = useLocation();

  if (isLoading) return <BootScreen />;
  if (unreachable) return <ServerUnreachable />;
  if (!me) {
    return (
      <Navigate
        to={`${paths.login}?next=${encodeURIComponent(pathname + search + hash)}`}
        replace
      />
    );
  }
  return (
    <ConfirmProvider>
      {me.company ? <OpenStore /> : <StoreChoice hasStores={me.companies.length > 0} />}
    </ConfirmProvider>
  );
}

/**
 * Sends waiting sales, and updates the screens when something changes in the store. Also runs on screens without the
 * app's frame: a sales screen that is open all day must not show yesterday's Pix key.
 */
function OpenStore() {
  useLiveEvents();
  useOutboxSync();
  usePrefetchSaleData();
  useEffect(tellUnsureWrites, []);
  const isTold = useUnseenReceipt();
  return isTold ? <Outlet /> : <BootScreen />;
}

function ServerUnreachable() {
  return (
    <CenteredPage>
      <EmptyState
        illustration={<IlloOffline />}
        title="Não conseguimos falar com o Torvi"
        description="Confira a internet e tente de novo em alguns segundos."
        actions={
          <Button leftIcon={<ArrowClockwise />} onClick={() => location.reload()}>
            Tentar de novo
          </Button>
        }
      />
    </CenteredPage>
  );
}

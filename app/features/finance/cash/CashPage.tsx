import type { CashSession } from '@torvi/contracts';
import { Button, EmptyState } from '@torvi/ui';
import { useState } from 'react';
import { Link, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ShieldSlash from '~icons/ph/shield-slash';
import { useClosedCashSessions, useCurrentCashSession } from '../api/cash.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { CashMovementSheet } from './CashMovementSheet.tsx';
import { CashOutline, cashColumns } from './CashOutline.tsx';
import { CloseCashSheet } from './CloseCashSheet.tsx';
import { ClosedSessions } from './ClosedSessions.tsx';
import { type CashTask, CurrentSessionPanel } from './CurrentSessionPanel.tsx';
import { OpenCashForm } from './OpenCashForm.tsx';

/** Shows the current cash session, or the form to open one, and the earlier sessions. */
export function CashPage() {
  const mayLook = usePermission(['cash.operate', 'finance.view'], 'any');
  return (
    <FinanceLayout tab="caixa" bleed actions={<PrivacyAction />}>
      {mayLook ? (
        <CashRegister />
      ) : (
        <EmptyState
          icon={<ShieldSlash />}
          title="Você não tem acesso ao caixa"
          description="Peça ao responsável pela loja a permissão “Operar o caixa”."
          actions={
            <Button asChild variant="outline">
              <Link to={paths.home}>Voltar ao início</Link>
            </Button>
          }
        />
      )}
    </FinanceLayout>
  );
}

function CashRegister() {
  const tz = useMe().company.timezone;
  const navigate = useNavigate();
  const current = useCurrentCashSession();
  const closed = useClosedCashSessions(1);
  /** Sheet that was opened last, and the cash session that was open at that time. */
  const [task, setTask] = useState<{ kind: CashTask; session: CashSession; isOpen: boolean }>();
  const endTask = () => setTask((ended) => ended && { ...ended, isOpen: false });

  const session = current.data;
  // The form that opens a session appears together with the list of earlier sessions, so that nothing moves afterwards.
  // If the list fails to load, the form appears without it.
  const awaitsList = closed.isLoading && !closed.isFetched;
  if (current.isPending || (!session && awaitsList)) return <CashOutline />;

  const isSame = session?.id === task?.session.id;
  const sheet = task && {
    // Uses the latest data of the session, since sales can change its totals while the sheet is open.
    session: (isSame && session) || task.session,
    hasEnded: session !== undefined && !isSame,
    onClose: endTask,
  };

  return (
    <div className={cashColumns}>
      {session ? (
        <CurrentSessionPanel
          session={session}
          tz={tz}
          onStart={(kind) => setTask({ kind, session, isOpen: true })}
        />
      ) : (
        <div className="max-lg:px-4 max-lg:pt-4">
          {current.isLoadingError ? (
            <LoadError error={current.error} onRetry={current.refetch} />
          ) : (
            <OpenCashForm lastSession={closed.data?.items[0]} />
          )}
        </div>
      )}
      <div className="max-lg:px-4">
        <ClosedSessions tz={tz} />
      </div>
      {sheet && (
        <>
          <CashMovementSheet
            {...sheet}
            open={task.isOpen && task.kind !== 'close'}
            type={task.kind === 'deposit' ? 'deposit' : 'withdrawal'}
          />
          <CloseCashSheet
            {...sheet}
            open={task.isOpen && task.kind === 'close'}
            onClosed={({ id }) => navigate(paths.cashSession(id))}
          />
        </>
      )}
    </div>
  );
}

/*
 * Page of the transfers tab, which joins the list with the sheet for a new transfer. One state
 * value, `origin`, both opens the sheet and preselects its origin account; the buttons and the URL
 * set it, and closing the sheet resets it to null. Without the permission to manage, the add
 * buttons are absent and the URL action waits.
 */
import { BottomBar, BottomSpacer, Button, lateSheet, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Plus from '~icons/ph/plus-bold';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { useUrlAction } from '../shared/useUrlAction.ts';
import { TransferList } from './TransferList.tsx';

/**
 * The dynamic import keeps the form's code out of the page's initial load.
 */
const TransferSheet = lateSheet(async () => (await import('./TransferSheet.tsx')).TransferSheet);

export function TransfersPage() {
  const canManage = usePermission('finance.manage');
  const isDesktop = useIsDesktop();
  /** Origin account of the new transfer. Empty: not selected yet. Null: the form is closed. */
  const [origin, setOrigin] = useState<string | null>(null);
  const add = () => setOrigin('');
  // For example, `?nova=1&de=a1` opens the sheet with account `a1` as the origin; without `de`,
  // the origin is left for the user to select. The value of `nova` is ignored but must not be
  // empty, or the action does not start.
  useUrlAction('nova', (_, params) => setOrigin(params.get('de') ?? ''), {
    isReady: canManage,
    with: ['de'],
  });

  return (
    <FinanceLayout
      tab="transferencias"
      width="lg"
      className="grid grid-cols-1 gap-4"
      actions={
        <>
          <PrivacyAction />
          {canManage && isDesktop && (
            <HeaderAction showLabel icon={<Plus />} label="Nova transferência" onClick={add} />
          )}
        </>
      }
    >
      <TransferList onAdd={canManage ? add : undefined} />
      {canManage && !isDesktop && (
        <div data-bars-scroll="">
          <BottomSpacer />
          <BottomBar>
            <Button block size="lg" leftIcon={<Plus />} onClick={add}>
              Nova transferência
            </Button>
          </BottomBar>
        </div>
      )}
      <TransferSheet
        open={origin !== null}
        onOpenChange={() => setOrigin(null)}
        start={{ fromAccountId: origin ?? '' }}
      />
    </FinanceLayout>
  );
}

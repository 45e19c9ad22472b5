/*
 * Loads the accounts and lays them out as a page: the total on top, a grid of active accounts
 * below it, and the archived ones on request. AccountsPage holds the state, meaning the archived
 * switch, the account sheets and the routing sheet, and passes callbacks down. The finance.manage
 * permission is checked once there. Without it the callbacks are undefined, and the parts below
 * leave out their buttons.
 */
import type { AccountOverview, FinanceAccount } from '@torvi/contracts';
import { Card, lateSheet, Skeleton, Switch } from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Plus from '~icons/ph/plus-bold';
import { useAccountList } from '../api/accounts.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { useUrlAction } from '../shared/useUrlAction.ts';
import { AccountCell } from './AccountCell.tsx';
import { TotalBalance } from './TotalBalance.tsx';
import { UnassignedCell } from './UnassignedCell.tsx';
import { useAccountSheets } from './useAccountSheets.tsx';

/**
 * Imports the routing sheet's code separately from this page's own code. The function picks the
 * named export out of the loaded module.
 */
const PaymentRoutingSheet = lateSheet(
  async () => (await import('./routing/PaymentRoutingSheet.tsx')).PaymentRoutingSheet,
);

export function AccountsPage() {
  const canManage = usePermission('finance.manage');
  const [showsArchived, setShowsArchived] = useState(false);
  // The switch is part of the query, so turning it on asks for a list that includes archived
  // accounts.
  const list = useAccountList({ includeArchived: showsArchived });
  const sheets = useAccountSheets();
  const [isRouting, setRouting] = useState(false);
  // Lets the "rotear" action in the URL open the routing sheet. It isn't ready until the list has
  // loaded, and stays unready for a member without the permission, so a shared link doesn't open
  // the sheet for them.
  useUrlAction('rotear', () => setRouting(true), {
    isReady: canManage && list.data !== undefined,
  });

  // Returns undefined rather than empty callbacks, because AccountCell draws its menu only when it
  // gets actions. Here onRoute opens the sheet for one account, unlike the page's own onRoute,
  // which opens the routing of payment methods in general.
  const actionsFor = (account: FinanceAccount) =>
    canManage
      ? { onEdit: () => sheets.edit(account), onRoute: () => sheets.route(account) }
      : undefined;

  return (
    <FinanceLayout
      tab="contas"
      className="grid grid-cols-1 gap-4"
      actions={
        <>
          <PrivacyAction />
          {canManage && (
            <HeaderAction showLabel icon={<Plus />} label="Nova conta" onClick={sheets.add} />
          )}
        </>
      }
    >
      <ReadRecord read={list} skeleton={<AccountsSkeleton />}>
        {(overview) => (
          <Accounts
            overview={overview}
            archivedSwitch={
              <Switch
                size="sm"
                aria-label="Mostrar contas arquivadas"
                checked={showsArchived}
                onCheckedChange={setShowsArchived}
              />
            }
            showsArchived={showsArchived}
            actionsFor={actionsFor}
            onAdd={canManage ? sheets.add : undefined}
            onRoute={canManage ? () => setRouting(true) : undefined}
          />
        )}
      </ReadRecord>
      {sheets.drawn}
      <PaymentRoutingSheet open={isRouting} onOpenChange={setRouting} />
    </FinanceLayout>
  );
}

/**
 * The switch comes in as a finished element, so its state stays in AccountsPage and this part only
 * places it.
 */
interface AccountsProps {
  overview: AccountOverview;
  archivedSwitch: ReactNode;
  showsArchived: boolean;
  actionsFor: (account: FinanceAccount) => { onEdit: () => void; onRoute: () => void } | undefined;
  onAdd: (() => void) | undefined;
  onRoute: (() => void) | undefined;
}

function Accounts({
  overview,
  archivedSwitch,
  showsArchived,
  actionsFor,
  onAdd,
  onRoute,
}: AccountsProps) {
  const { accounts, unassigned } = overview;
  // Both groups come from the same list. The active grid filters too, so archived accounts don't
  // show up among the active ones when the list includes them.
  const archived = accounts.filter(({ isActive }) => !isActive);
  const cellOf = (account: FinanceAccount) => (
    <AccountCell key={account.id} account={account} actions={actionsFor(account)} />
  );
  // NewAccountCell must follow the active accounts directly, since its width depends on its
  // position. With four accounts in three columns it is the fifth item, matches 3n+2 and spans the
  // two free columns. The unassigned cell also appears when its amount is zero but its count
  // isn't, for example when a receipt of 50 and a refund of 50 cancel out.
  return (
    <div className="grid grid-cols-1 gap-6">
      <Card>
        <TotalBalance overview={overview}>{archivedSwitch}</TotalBalance>
        <Cells>
          {accounts.filter(({ isActive }) => isActive).map(cellOf)}
          {onAdd && <NewAccountCell onAdd={onAdd} />}
          {(unassigned.amountCents !== 0 || unassigned.count > 0) && (
            <UnassignedCell unassigned={unassigned} onRoute={onRoute} />
          )}
        </Cells>
      </Card>
      {showsArchived && (
        <section className="grid grid-cols-1 gap-3">
          <h2 className="text-title font-semibold">Arquivadas</h2>
          {archived.length === 0 ? (
            <p className="text-ink-3">Nenhuma conta arquivada.</p>
          ) : (
            <Card>
              <Cells>{archived.map(cellOf)}</Cells>
            </Card>
          )}
        </section>
      )}
    </div>
  );
}

/**
 * Grid of accounts. Each cell has a ring as its border, and the surrounding card cuts off the outer parts of the rings.
 */
const Cells = ({ children }: { children: ReactNode }) => (
  <ul className="grid grid-cols-1 gap-px *:ring *:ring-line md:grid-cols-2 xl:grid-cols-3">
    {children}
  </ul>
);

/** Cell with the button that adds an account. Fills the columns that the accounts leave free in their last row. */
const NewAccountCell = ({ onAdd }: { onAdd: () => void }) => (
  <li className="grid p-3 md:max-xl:nth-odd:col-span-2 xl:nth-[3n+1]:col-span-3 xl:nth-[3n+2]:col-span-2">
    <button
      type="button"
      onClick={onAdd}
      className="grid min-h-20 place-content-center justify-items-center gap-0.5 rounded-xl border border-dashed border-control p-4 text-center transition-colors duration-fast hover:border-primary hover:bg-primary-soft"
    >
      <span className="flex items-center gap-1.5 font-semibold text-primary-strong">
        <Plus aria-hidden="true" className="size-4" />
        Nova conta
      </span>
      <span className="text-caption text-ink-3">Banco, carteira digital ou cartão da empresa.</span>
    </button>
  </li>
);

/**
 * Uses the same column breakpoints as the real grid, so the placeholders already stand in one, two
 * or three columns.
 */
const AccountsSkeleton = () => (
  <div role="status" aria-label="Carregando contas" className="grid gap-4">
    <Skeleton className="h-24 rounded-2xl" />
    <div className="grid gap-4 md:grid-cols-2 xl:grid-cols-3">
      <Skeleton className="h-56 rounded-2xl" />
      <Skeleton className="h-56 rounded-2xl" />
      <Skeleton className="h-56 rounded-2xl" />
    </div>
  </div>
);

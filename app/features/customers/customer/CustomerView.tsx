/*
 * Lays out a customer's page for desktop and phones and connects its panels, tabs, menu and
 * account sheet. The account actions are built once in CustomerView and passed down to the balance
 * panel, the account tab, the bottom bar and the menu, so these open the same sheet through one
 * shared state. When the member lacks the account permission, that object is undefined, which
 * removes these actions everywhere at once. The selected tab lives in the URL, while the sheet's
 * state is local. Editing and deleting depend on a separate permission.
 */
import { type Customer, type CustomerLedgerEntryType, formatInteger } from '@torvi/contracts';
import {
  BottomBar,
  BottomSpacer,
  Button,
  Card,
  lateSheet,
  Tabs,
  toast,
  useConfirm,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { openAsyncUrl } from '#core/browser/openLink.ts';
import { useNow } from '#core/browser/useNow.ts';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { OverflowMenu } from '#core/page/OverflowMenu.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import PencilSimple from '~icons/ph/pencil-simple';
import { type AccountActions, AccountTab } from '../account/AccountTab.tsx';
import { useStatementLink } from '../api/account.ts';
import { useDeleteCustomer } from '../api/customers.ts';
import { lastPurchaseLabel } from '../shared/customerTexts.ts';
import { BalancePanel } from './BalancePanel.tsx';
import { OrdersTab } from './OrdersTab.tsx';
import { Person } from './Person.tsx';
import { PurchaseFigures } from './PurchaseFigures.tsx';
import { SummaryTab } from './SummaryTab.tsx';

/**
 * The dynamic import keeps the sheet's code out of the page's own bundle.
 */
const AccountEntrySheet = lateSheet(
  async () => (await import('../account/AccountEntrySheet.tsx')).AccountEntrySheet,
);

/**
 * These values also appear in the URL, so renaming one breaks links that already contain it. A new
 * tab has to be added here, to the accepted values in useSearchParamState and to the list given to
 * Tabs.
 */
type CustomerTab = 'resumo' | 'compras' | 'conta';

/** Shows a customer's contact details and balance, with tabs for summary, purchases and account. */
export function CustomerView({ customer }: { customer: Customer }) {
  const isDesktop = useIsDesktop();
  const mayAccount = usePermission('customers.fiado');
  const [tab, setTab] = useSearchParamState<CustomerTab>('aba', 'resumo', ['compras', 'conta']);
  // Closing the sheet changes only open. The kind stays as it was, so the sheet's content doesn't
  // switch to another kind while it closes.
  const [entry, setEntry] = useState({ kind: 'payment' as CustomerLedgerEntryType, open: false });
  const statement = useSendStatement(customer);
  // Combines sendStatement and isSending with open, which sets the kind and shows the sheet in a
  // single update. Undefined means that the member may not touch the account.
  const account: AccountActions | undefined = mayAccount
    ? { ...statement, open: (kind) => setEntry({ kind, open: true }) }
    : undefined;

  const { balanceCents, allowCredit, ordersCount } = customer;
  // A balance other than zero is shown even if credit is blocked. With allowCredit false, a
  // balance of -1500 cents still shows the panel, while 0 hides it.
  const showsBalance = balanceCents !== 0 || allowCredit;
  // On phones, the account tab has these buttons in a bar at the bottom.
  const panelActions = isDesktop || tab !== 'conta' ? account : undefined;
  // When the panel isn't wanted this is false, which React renders as nothing, so both layouts can
  // include it without a check.
  const balance = showsBalance && <BalancePanel customer={customer} actions={panelActions} />;
  // Desktop only: 12 orders give "Compras (12)", and 0 orders give plain "Compras".
  const count = isDesktop && ordersCount > 0 ? ` (${formatInteger(ordersCount)})` : '';

  // Only the selected tab's content is mounted, so local state inside a tab is lost on switching.
  // The summary can lead to the purchases because it gets setTab through onSeeOrders.
  const tabs = (
    <Card className="max-lg:rounded-none max-lg:border-x-0 max-lg:border-t-0">
      <Tabs
        value={tab}
        onValueChange={setTab}
        tabs={[
          { value: 'resumo', label: 'Resumo' },
          { value: 'compras', label: `Compras${count}` },
          { value: 'conta', label: 'Conta/Fiado' },
        ]}
        className="lg:[&_[role=tab]]:flex-none lg:[&_[role=tab]]:px-5"
      />
      {tab === 'resumo' && <SummaryTab customer={customer} onSeeOrders={() => setTab('compras')} />}
      {tab === 'compras' && <OrdersTab customer={customer} />}
      {tab === 'conta' && <AccountTab customer={customer} actions={account} />}
    </Card>
  );

  // The title can be an element on phones, so windowTitle passes the name separately as plain
  // text. Phones show the balance before the contact details; desktop shows it after them. In the
  // bottom bar, a payment can be received only while the balance is negative, meaning that the
  // customer owes money: -500 enables the button, 0 or 500 disables it.
  return (
    <PageScaffold
      title={
        isDesktop ? (
          customer.name
        ) : (
          <h1 className="text-title font-semibold text-balance wrap-anywhere">{customer.name}</h1>
        )
      }
      windowTitle={customer.name}
      subtitle={!isDesktop && <LastPurchase customer={customer} />}
      back={useBackTarget(paths.customers)}
      width="xl"
      bleed
      actions={<CustomerActions customer={customer} account={account} />}
    >
      {isDesktop ? (
        <div className="grid items-start gap-5 p-6 min-[1200px]:grid-cols-[21rem_minmax(0,1fr)]">
          <div className="grid grid-cols-2 items-start gap-3 min-[1200px]:sticky min-[1200px]:top-20 min-[1200px]:grid-cols-1">
            <Person customer={customer} />
            {balance}
            <PurchaseFigures customer={customer} />
          </div>
          {tabs}
        </div>
      ) : (
        <>
          {balance}
          <Person customer={customer} />
          <PurchaseFigures customer={customer} />
          {tabs}
        </>
      )}
      {!isDesktop && account && tab === 'conta' && (
        <>
          <BottomSpacer />
          <BottomBar>
            <Button
              variant="outline"
              size="lg"
              className="w-2/5"
              onClick={() => account.open('charge')}
            >
              Lançar dívida
            </Button>
            <Button
              size="lg"
              className="grow"
              disabled={balanceCents >= 0}
              onClick={() => account.open('payment')}
            >
              Receber
            </Button>
          </BottomBar>
        </>
      )}
      {account && (
        <AccountEntrySheet
          customer={customer}
          kind={entry.kind}
          open={entry.open}
          onOpenChange={(open) => setEntry({ ...entry, open })}
        />
      )}
    </PageScaffold>
  );
}

/**
 * Uses the company's timezone, not the device's, so members in different places get the same label
 * at the same moment.
 */
function LastPurchase({ customer }: { customer: Customer }) {
  const { timezone } = useMe().company;
  return lastPurchaseLabel(customer, useNow(), timezone);
}

interface CustomerActionsProps {
  customer: Customer;
  /**
   * Undefined hides the statement, charge and adjustment items.
   */
  account: AccountActions | undefined;
}

/**
 * Deleting needs a balance of exactly zero, so both a debt and a credit block it. With -2000 cents
 * the item stays visible but disabled, and its label tells the user to settle the balance first.
 * It is also disabled while a deletion is running, which prevents a second request.
 */
function CustomerActions({ customer, account }: CustomerActionsProps) {
  const { id, name, balanceCents } = customer;
  const navigate = useNavigate();
  const confirm = useConfirm();
  const remove = useDeleteCustomer();
  const isDesktop = useIsDesktop();
  const mayManage = usePermission('customers.manage');
  const edit = () => navigate(paths.customerEdit(id));

  // Nothing is sent until the user confirms. The page is left only after the server has accepted
  // the deletion, so a failure keeps the user on the customer.
  async function ask() {
    const isWanted = await confirm({
      title: `Excluir ${name}?`,
      description: 'O cadastro sai da lista de clientes. As vendas continuam no histórico.',
      confirmLabel: 'Excluir cliente',
      tone: 'danger',
    });
    if (!isWanted) return;
    // Replacing the history entry keeps the Back button from returning to the page of the customer
    // just deleted.
    remove.mutate(id, {
      onSuccess() {
        toast.success('Cliente excluído.');
        navigate(paths.customers, { replace: true });
      },
    });
  }

  return (
    <>
      {isDesktop && mayManage && (
        <HeaderAction showLabel quiet label="Editar" icon={<PencilSimple />} onClick={edit} />
      )}
      <OverflowMenu
        items={[
          { label: 'Editar cadastro', hidden: !mayManage, onSelect: edit },
          {
            label: 'Enviar extrato no WhatsApp',
            hidden: !account,
            // The item is hidden when account is undefined, but the type still allows that case,
            // hence the optional call.
            onSelect: () => account?.sendStatement(),
          },
          {
            label: 'Lançar dívida',
            hidden: !account,
            onSelect: () => account?.open('charge'),
          },
          {
            label: 'Ajustar saldo',
            hidden: !account,
            onSelect: () => account?.open('adjustment'),
          },
          'separator',
          {
            label: balanceCents === 0 ? 'Excluir cliente' : 'Excluir (zere o saldo antes)',
            tone: 'danger',
            hidden: !mayManage,
            disabled: balanceCents !== 0 || remove.isPending,
            onSelect: ask,
          },
        ]}
      />
    </>
  );
}

/** Creates a link to the customer's statement and opens WhatsApp with it. */
function useSendStatement({ id, phone }: Customer) {
  const link = useStatementLink(id);

  // The address exists only after the request has finished, so openAsyncUrl gets a function that
  // fetches it instead of a finished URL. The hint about choosing a contact comes after the await:
  // if creating the link fails, control jumps to the catch and the hint is skipped.
  async function sendStatement() {
    try {
      await openAsyncUrl(async () => (await link.mutateAsync({})).whatsappUrl);
      if (!phone) toast.info('Cliente sem telefone: escolha o contato no WhatsApp.');
    } catch {
      // The app already shows an error toast for every failed request.
    }
  }
  // The wrapper drops the promise, so callers can use sendStatement as a plain event handler.
  // Errors are already caught inside, so none is left unhandled.
  return { sendStatement: () => void sendStatement(), isSending: link.isPending };
}

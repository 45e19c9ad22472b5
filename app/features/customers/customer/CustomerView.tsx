import {
  type Customer,
  type CustomerLedgerEntryType,
  formatInteger,
  formatPhone,
  greeting,
  phoneLink,
  theStore,
  whatsappLink,
} from '@torvi/contracts';
import {
  Avatar,
  Badge,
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
import { openAsyncUrl, openLink } from '#core/browser/openLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { OverflowMenu } from '#core/page/OverflowMenu.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import PencilSimple from '~icons/ph/pencil-simple';
import Phone from '~icons/ph/phone';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { type AccountActions, AccountTab } from '../account/AccountTab.tsx';
import { useStatementLink } from '../api/account.ts';
import { useDeleteCustomer } from '../api/customers.ts';
import { lastPurchaseLabel } from '../shared/customerTexts.ts';
import { BalancePanel } from './BalancePanel.tsx';
import { OrdersTab } from './OrdersTab.tsx';
import { PurchaseFigures } from './PurchaseFigures.tsx';
import { SummaryTab } from './SummaryTab.tsx';

const AccountEntrySheet = lateSheet(
  async () => (await import('../account/AccountEntrySheet.tsx')).AccountEntrySheet,
);

type CustomerTab = 'resumo' | 'compras' | 'conta';

/** Who the customer is, what she bought, and what she owes. */
export function CustomerView({ customer }: { customer: Customer }) {
  const isDesktop = useIsDesktop();
  const mayAccount = usePermission('customers.fiado');
  const [tab, setTab] = useSearchParamState<CustomerTab>('aba', 'resumo', ['compras', 'conta']);
  const [entry, setEntry] = useState({ kind: 'payment' as CustomerLedgerEntryType, open: false });
  const statement = useSendStatement(customer);
  const account: AccountActions | undefined = mayAccount
    ? { ...statement, open: (kind) => setEntry({ kind, open: true }) }
    : undefined;

  const { balanceCents, allowCredit, ordersCount } = customer;
  const showsBalance = balanceCents !== 0 || allowCredit;
  // On phones that tab has a bar of its own.
  const panelActions = isDesktop || tab !== 'conta' ? account : undefined;
  const balance = showsBalance && <BalancePanel customer={customer} actions={panelActions} />;
  const count = isDesktop && ordersCount > 0 ? ` (${formatInteger(ordersCount)})` : '';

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
      subtitle={!isDesktop && lastPurchaseLabel(customer)}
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

/** Who it is and how to reach her. */
function Person({ customer }: { customer: Customer }) {
  const { company } = useMe();
  const isDesktop = useIsDesktop();
  const { name, phone, email, tags } = customer;
  const contact = [phone ? formatPhone(phone) : (email ?? 'Sem telefone'), phone && email];
  const greet = () =>
    openLink(whatsappLink(phone, `${greeting(name)} Aqui é da ${theStore(company.name)}. 😊`));
  const call = () => openLink(phoneLink(phone ?? ''));
  const tagBadges = tags.length > 0 && (
    <span className="flex flex-wrap gap-1.5">
      {tags.map((tag) => (
        <Badge key={tag}>{tag}</Badge>
      ))}
    </span>
  );

  if (!isDesktop) {
    return (
      <section aria-label="Contato" className="flex items-center gap-3 p-4">
        <Avatar name={name} size={44} />
        <div className="grid min-w-0 grow gap-0.5 text-label">
          {contact.filter(Boolean).map((line) => (
            <p key={line} className="cut text-ink-2 first:text-ink">
              {line}
            </p>
          ))}
          {tagBadges}
        </div>
        {phone && (
          <>
            <Button
              variant="soft"
              aria-label="WhatsApp"
              className="w-11 shrink-0 rounded-full px-0"
              onClick={greet}
            >
              <WhatsappLogo />
            </Button>
            <Button
              variant="outline"
              aria-label="Ligar"
              className="w-11 shrink-0 rounded-full px-0"
              onClick={call}
            >
              <Phone />
            </Button>
          </>
        )}
      </section>
    );
  }
  return (
    <Card className="grid grid-cols-1 gap-3 p-5">
      <div className="flex items-center gap-3">
        <Avatar name={name} size={60} />
        {tagBadges}
      </div>
      <div>
        <p className="text-heading font-semibold text-balance wrap-anywhere">{name}</p>
        <div className="overflow-clip text-label text-ink-2">
          {/* The dot that begins a line falls outside. */}
          <p className="-ml-3 flex flex-wrap wrap-anywhere">
            <span className="pl-3">{contact[0]}</span>
            {contact[1] && (
              <span className="flex min-w-0">
                <span className="w-3 shrink-0 text-center whitespace-pre"> · </span>
                <span className="min-w-0">{contact[1]}</span>
              </span>
            )}
          </p>
        </div>
      </div>
      {phone && (
        <div className="flex gap-2">
          <Button variant="soft" className="grow" leftIcon={<WhatsappLogo />} onClick={greet}>
            WhatsApp
          </Button>
          <Button variant="outline" className="grow" leftIcon={<Phone />} onClick={call}>
            Ligar
          </Button>
        </div>
      )}
    </Card>
  );
}

interface CustomerActionsProps {
  customer: Customer;
  account: AccountActions | undefined;
}

function CustomerActions({ customer, account }: CustomerActionsProps) {
  const { id, name, balanceCents } = customer;
  const navigate = useNavigate();
  const confirm = useConfirm();
  const remove = useDeleteCustomer();
  const isDesktop = useIsDesktop();
  const mayManage = usePermission('customers.manage');
  const edit = () => navigate(paths.customerEdit(id));

  async function ask() {
    const isWanted = await confirm({
      title: `Excluir ${name}?`,
      description: 'O cadastro sai da lista de clientes. As vendas continuam no histórico.',
      confirmLabel: 'Excluir cliente',
      tone: 'danger',
    });
    if (!isWanted) return;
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

/** Opens a chat with the address of the customer's statement. */
function useSendStatement({ id, phone }: Customer) {
  const link = useStatementLink(id);

  async function sendStatement() {
    try {
      await openAsyncUrl(async () => (await link.mutateAsync({})).whatsappUrl);
      if (!phone) toast.info('Cliente sem telefone: escolha o contato no WhatsApp.');
    } catch {
      // The app's error toast has told it.
    }
  }
  return { sendStatement: () => void sendStatement(), isSending: link.isPending };
}

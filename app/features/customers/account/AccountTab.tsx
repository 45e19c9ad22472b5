import {
  type Customer,
  type CustomerAccountEntry,
  type CustomerLedgerEntryType,
  firstName,
  formatDate,
  formatDateTime,
  formatOrderNumber,
  formatRelativeTime,
  joined,
  ledgerEntryLabels,
} from '@torvi/contracts';
import {
  Badge,
  Button,
  cx,
  EmptyState,
  IlloCreditBook,
  ListSkeleton,
  RowMenu,
  toast,
  useConfirm,
  useIsDesktop,
} from '@torvi/ui';
import { useNow } from '#core/browser/useNow.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowUUpLeft from '~icons/ph/arrow-u-up-left';
import { useCancelAccountEntry, useCustomerAccount } from '../api/account.ts';
import { entryDetail, entryTitle, isReversible } from './entryRules.ts';

interface AccountTabProps {
  customer: Customer;
  /** Buttons that change the account. Undefined: the member lacks the permission. */
  actions: AccountActions | undefined;
}

export interface AccountActions {
  open: (kind: CustomerLedgerEntryType) => void;
  sendStatement: () => void;
  isSending: boolean;
}

/** Lists the entries of the customer's account, newest first: purchases on credit, payments and corrections. */
export function AccountTab({ customer, actions }: AccountTabProps) {
  const isDesktop = useIsDesktop();
  const list = useCustomerAccount(customer.id);
  const name = firstName(customer.name);
  return (
    <>
      {isDesktop && actions && <Toolbar customer={customer} actions={actions} />}
      <ReadList
        flush
        list={list}
        what="o extrato"
        skeleton={<ListSkeleton rows={4} avatar={false} />}
        empty={
          <EmptyState
            compact
            illustration={<IlloCreditBook />}
            title="Nenhum lançamento ainda"
            description={`Quando ${name} comprar fiado ou pagar, tudo fica anotado aqui com data e saldo, sem caderninho. Tem saldo antigo no papel? Use “Lançar dívida” com a observação “Saldo anterior da caderneta”.`}
            actions={
              !isDesktop &&
              actions && (
                <Button variant="outline" onClick={() => actions.open('charge')}>
                  Passar a caderneta a limpo
                </Button>
              )
            }
          />
        }
      >
        {(entries) => (
          <>
            <ol className="divide-y divide-line">
              {entries.map((entry) => (
                <EntryRow
                  key={entry.id}
                  entry={entry}
                  customerId={customer.id}
                  mayReverse={actions !== undefined}
                />
              ))}
            </ol>
            {!isDesktop && actions && (
              <div className="flex gap-2 border-t border-line p-4">
                <Button variant="outline" size="sm" onClick={() => actions.open('adjustment')}>
                  Ajuste
                </Button>
                <Button
                  variant="outline"
                  size="sm"
                  loading={actions.isSending}
                  onClick={actions.sendStatement}
                >
                  Enviar extrato
                </Button>
              </div>
            )}
          </>
        )}
      </ReadList>
    </>
  );
}

function Toolbar({ customer, actions }: { customer: Customer; actions: AccountActions }) {
  return (
    <div className="flex items-center gap-2 border-b border-line px-5 py-3">
      <Button variant="outline" size="sm" onClick={() => actions.open('charge')}>
        Lançar dívida
      </Button>
      <Button variant="outline" size="sm" onClick={() => actions.open('adjustment')}>
        Ajuste
      </Button>
      <span className="grow" />
      <Button
        variant="ghost"
        size="sm"
        disabled={customer.balanceCents >= 0}
        onClick={() => actions.open('payment')}
      >
        Receber pagamento
      </Button>
      <Button variant="ghost" size="sm" loading={actions.isSending} onClick={actions.sendStatement}>
        Enviar extrato
      </Button>
    </div>
  );
}

interface EntryRowProps {
  entry: CustomerAccountEntry;
  customerId: string;
  mayReverse: boolean;
}

function EntryRow({ entry, customerId, mayReverse }: EntryRowProps) {
  const { timezone } = useMe().company;
  const money = useMoney();
  const now = useNow(60_000);
  const { deltaCents, balanceAfterCents, orderId, orderNumber, createdAt, userName } = entry;
  const isReversed = entry.canceledAt !== null;
  const raisesDebt = deltaCents < 0;
  const detail = entryDetail(entry);
  const ago = formatRelativeTime(createdAt, now, timezone);
  const circumstances = joined(' · ', [
    /^(há|agora|ontem)/.test(ago) && ago,
    userName && `por ${userName}`,
  ]);
  const amountTone = raisesDebt ? 'text-danger' : 'text-success';

  return (
    <li className="flex items-start gap-3 px-4 py-3 sm:px-5">
      <div className="grid min-w-0 grow grid-cols-[minmax(0,1fr)_auto] gap-x-4 lg:grid-cols-[minmax(0,1fr)_11rem_9rem] lg:items-center">
        <div className="min-w-0">
          <p className="flex flex-wrap items-center gap-x-2">
            <span className={cx('font-semibold', isReversed && 'text-ink-3 line-through')}>
              {entryTitle(entry)}
            </span>
            {orderId && orderNumber !== null && (
              <TextLink to={paths.order(orderId)} className="text-label font-medium">
                Venda {formatOrderNumber(orderNumber)}
              </TextLink>
            )}
            {isReversed && <Badge>Estornado</Badge>}
          </p>
          {detail && <p className="text-label text-ink-2 wrap-anywhere">{detail}</p>}
        </div>
        <p className="text-caption text-ink-3 max-lg:col-span-2 max-lg:row-start-2">
          {formatDateTime(createdAt, timezone)}
          {circumstances && (
            <>
              <span className="lg:hidden"> · </span>
              <span className="lg:block">{circumstances}</span>
            </>
          )}
        </p>
        <div className="text-right">
          <p
            className={cx(
              'font-figures text-figure-md font-semibold tabular-nums',
              isReversed ? 'text-ink-3 line-through' : amountTone,
            )}
          >
            {raisesDebt ? '+' : '−'} {money(Math.abs(deltaCents))}
          </p>
          <p className="text-caption text-ink-3 tabular-nums">
            {balanceNote(balanceAfterCents, money)}
          </p>
        </div>
      </div>
      {mayReverse && (
        <div className="-mr-2 w-8 shrink-0">
          {isReversible(entry) && <ReverseMenu entry={entry} customerId={customerId} />}
        </div>
      )}
    </li>
  );
}

function balanceNote(balanceCents: number, money: (cents: number) => string): string {
  if (balanceCents === 0) return 'zerado';
  return balanceCents < 0 ? `deve ${money(-balanceCents)}` : `crédito ${money(balanceCents)}`;
}

function ReverseMenu({ entry, customerId }: Omit<EntryRowProps, 'mayReverse'>) {
  const { timezone } = useMe().company;
  const money = useMoney();
  const confirm = useConfirm();
  const reverse = useCancelAccountEntry(customerId);

  const what = `${ledgerEntryLabels[entry.type]} de ${money(Math.abs(entry.deltaCents))}`;
  const day = formatDate(entry.createdAt, timezone);

  async function ask() {
    const isWanted = await confirm({
      title: 'Estornar este lançamento?',
      description: `${what} em ${day}. Será lançado um movimento inverso e o saldo é corrigido.`,
      confirmLabel: 'Estornar',
      tone: 'danger',
    });
    if (!isWanted) return;
    reverse.mutate(entry.id, { onSuccess: () => toast.success('Lançamento estornado.') });
  }

  return (
    <RowMenu
      label={`Opções do lançamento: ${what} em ${day}`}
      size="sm"
      disabled={reverse.isPending}
      items={[
        { label: 'Estornar lançamento', icon: <ArrowUUpLeft />, tone: 'danger', onSelect: ask },
      ]}
    />
  );
}

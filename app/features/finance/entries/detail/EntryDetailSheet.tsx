import { type EntryDeleteScope, entryLocks, type FinanceEntry } from '@torvi/contracts';
import {
  Badge,
  Button,
  cx,
  Notice,
  OptionCards,
  remountOnOpen,
  Sheet,
  toast,
  useConfirm,
} from '@torvi/ui';
import { useState } from 'react';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import LinkIcon from '~icons/ph/link';
import Lock from '~icons/ph/lock-fill';
import Trash from '~icons/ph/trash';
import { useEntryMutations } from '../../api/entries.ts';
import { EntryAmount } from '../../shared/EntryAmount.tsx';
import { entryStatusBadge } from '../../shared/entryTexts.ts';
import { EntryFactList } from './EntryFactList.tsx';

interface EntryDetailSheetProps {
  /** Null: the sheet is closed. */
  entry: FinanceEntry | null;
  onClose: () => void;
  onEdit: (entry: FinanceEntry) => void;
  onPay: (entry: FinanceEntry) => void;
}

export function EntryDetailSheet(props: EntryDetailSheetProps) {
  return <DetailSheet {...props} open={props.entry !== null} />;
}

const DetailSheet = remountOnOpen(
  ({ entry, ...sheet }: EntryDetailSheetProps & { open: boolean }) =>
    entry && <EntryDetails {...sheet} entry={entry} />,
  ({ entry }) => entry?.id,
);

interface EntryDetailsProps extends EntryDetailSheetProps {
  open: boolean;
  entry: FinanceEntry;
}

function EntryDetails({ open, entry, onClose, onEdit, onPay }: EntryDetailsProps) {
  const canManage = usePermission('finance.manage');
  const confirm = useConfirm();
  const { remove, unpay } = useEntryMutations();
  /** Which entries of a series to delete. Null: the user hasn't asked to delete any. */
  const [scope, setScope] = useState<EntryDeleteScope | null>(null);
  const entryAtInput = useSeenValues(entry, scope);
  const isSeries = entry.groupId !== null && (entry.installments ?? 0) > 1;

  function deleteEntry(chosen: EntryDeleteScope) {
    remove.mutate(
      { entry: entryAtInput, scope: chosen },
      {
        onSuccess: ({ deleted }) => {
          toast.success(deleted > 1 ? `${deleted} lançamentos excluídos` : 'Lançamento excluído');
          onClose();
        },
      },
    );
  }

  async function askToDelete() {
    if (isSeries) return setScope('one');
    const isConfirmed = await confirm({
      title: 'Excluir lançamento?',
      description: `"${entry.description}" sai das finanças e dos saldos.`,
      confirmLabel: 'Excluir',
      tone: 'danger',
    });
    if (isConfirmed) deleteEntry('one');
  }

  function reopen() {
    unpay.mutate(entry.id, {
      onSuccess: ({ status }) => {
        toast.success('Baixa desfeita', {
          description:
            status === 'canceled'
              ? 'A compra foi cancelada, e este lançamento também.'
              : 'O lançamento voltou a ficar em aberto.',
        });
        onClose();
      },
    });
  }

  const locks = entryLocks(entry);
  const isLocked = locks.payment !== null;
  const footer = scope ? (
    <>
      <Button
        variant="outline"
        size="lg"
        disabled={remove.isPending}
        onClick={() => setScope(null)}
      >
        Voltar
      </Button>
      <Button
        variant="danger"
        size="lg"
        className="md:grow"
        leftIcon={<Trash />}
        loading={remove.isPending}
        onClick={() => deleteEntry(scope)}
      >
        Excluir
      </Button>
    </>
  ) : (
    <>
      <div className="flex gap-2.5 max-md:*:flex-1">
        <Button
          variant="danger-ghost"
          size="lg"
          disabled={locks.deletion !== null}
          loading={remove.isPending}
          onClick={askToDelete}
        >
          Excluir
        </Button>
        <Button variant="outline" size="lg" onClick={() => onEdit(entry)}>
          Editar
        </Button>
      </div>
      {entry.status === 'paid' && (
        <Button
          variant="soft"
          size="lg"
          className="grow"
          disabled={isLocked}
          loading={unpay.isPending}
          onClick={reopen}
        >
          Reabrir
        </Button>
      )}
      {entry.status === 'pending' && (
        <Button size="lg" className="grow" disabled={isLocked} onClick={() => onPay(entry)}>
          {entry.type === 'income' ? 'Receber' : 'Pagar'}
        </Button>
      )}
    </>
  );

  return (
    <Sheet
      open={open}
      onOpenChange={onClose}
      title={entry.description}
      footer={canManage && !entry.transferId && footer}
    >
      {scope ? (
        <ScopeChoice entry={entry} scope={scope} onChange={setScope} />
      ) : (
        <div className="grid grid-cols-1 gap-4">
          <Summary entry={entry} />
          <LockNotice entry={entry} canManage={canManage} />
          <EntryFactList entry={entry} />
        </div>
      )}
    </Sheet>
  );
}

function Summary({ entry }: { entry: FinanceEntry }) {
  const { displayStatus, type, reconciled, status } = entry;
  const badge = entryStatusBadge(displayStatus, type);
  return (
    <div
      data-theme="dark"
      className="grid justify-items-start gap-2 rounded-2xl bg-dark-in-card px-4 py-4 text-ink"
    >
      <EntryAmount
        entry={entry}
        className={cx('text-figure-xl', status === 'pending' && 'md:text-figure-hero')}
      />
      <div className="flex flex-wrap gap-1.5">
        <Badge tone={badge.tone}>{badge.label}</Badge>
        <Badge>{type === 'income' ? 'Receita' : 'Despesa'}</Badge>
        {reconciled && (
          <Badge tone="info">
            <LinkIcon aria-hidden="true" />
            Conciliado
          </Badge>
        )}
      </div>
    </div>
  );
}

/** Explains why the entry can't be changed or deleted here, with a link to the page where it can. */
function LockNotice({ entry, canManage }: { entry: FinanceEntry; canManage: boolean }) {
  const { transferId, reconciled, accountId } = entry;
  const { payment, deletion } = entryLocks(entry);
  const reason = payment ?? (canManage && deletion);
  if (!reason) return null;
  const link = transferId
    ? { to: paths.transfers, label: 'Abrir transferências' }
    : reconciled && {
        to: withQuery(paths.reconciliation, {
          conta: accountId,
          aba: accountId && 'conciliadas',
        }),
        label: 'Abrir conciliação',
      };
  return (
    <Notice icon={<Lock />} action={link && <TextLink to={link.to}>{link.label}</TextLink>}>
      {reason}
    </Notice>
  );
}

interface ScopeChoiceProps {
  entry: FinanceEntry;
  scope: EntryDeleteScope;
  onChange: (scope: EntryDeleteScope) => void;
}

function ScopeChoice({ entry: { installment, installments }, scope, onChange }: ScopeChoiceProps) {
  return (
    <div className="grid grid-cols-1 gap-4">
      <p>
        {`Este lançamento faz parte de uma série de ${installments} parcelas. O que você quer excluir?`}
      </p>
      <OptionCards
        aria-label="O que excluir"
        columns={1}
        value={scope}
        onChange={onChange}
        options={[
          {
            value: 'one',
            label: 'Só esta parcela',
            description: `Parcela ${installment} de ${installments}`,
          },
          {
            value: 'future',
            label: 'Esta e as próximas',
            description: `Da parcela ${installment} em diante`,
          },
          {
            value: 'all',
            label: 'Todas as parcelas',
            description: `As ${installments} parcelas da série`,
          },
        ]}
      />
    </div>
  );
}

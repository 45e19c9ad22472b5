/*
 * Offers the actions for one account, and hides those that its state rules out. Editing and
 * payment routing are handed to the parent through callbacks, a transfer opens another page, and
 * the remaining actions write to the server from here. Archiving and deleting ask for confirmation
 * first.
 */
import type { FinanceAccount, FinanceAccountChange } from '@torvi/contracts';
import { RowMenu, toast, useConfirm } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import Archive from '~icons/ph/archive';
import ArrowCounterClockwise from '~icons/ph/arrow-counter-clockwise';
import ArrowsLeftRight from '~icons/ph/arrows-left-right';
import CreditCard from '~icons/ph/credit-card';
import PencilSimple from '~icons/ph/pencil-simple';
import Star from '~icons/ph/star';
import Trash from '~icons/ph/trash';
import { useAccountMutations } from '../api/accounts.ts';

interface AccountMenuProps {
  account: FinanceAccount;
  onEdit: () => void;
  onRoute: () => void;
}

export function AccountMenu({ account, onEdit, onRoute }: AccountMenuProps) {
  const { id, name, isActive, isDefault, balanceCents } = account;
  const navigate = useNavigate();
  const confirm = useConfirm();
  const { update, remove } = useAccountMutations();

  // Sends just the given fields together with the account's id. The message appears only after the
  // server has accepted the change.
  const change = (input: FinanceAccountChange, done: string) =>
    update.mutate({ id, input }, { onSuccess: () => toast.success(done) });

  // The question warns about money left in the account, since archiving takes it out of the total
  // balance. Any balance other than zero counts, including a negative one.
  async function archive() {
    const isConfirmed = await confirm({
      title: `Arquivar "${name}"?`,
      description:
        balanceCents === 0
          ? 'Ela sai do saldo total e não recebe mais pagamentos. Dá para reativar depois.'
          : 'A conta ainda tem saldo. Ao arquivar, ela sai do saldo total e não recebe mais pagamentos.',
      confirmLabel: 'Arquivar',
    });
    if (isConfirmed) change({ isActive: false }, 'Conta arquivada');
  }

  async function askToDelete() {
    // Waits for the answer, so a cancelled question sends nothing. Its text points to archiving
    // for accounts that already have entries.
    const isConfirmed = await confirm({
      title: `Excluir "${name}"?`,
      description: 'Só dá para excluir conta sem lançamentos. Com histórico, arquive.',
      confirmLabel: 'Excluir',
      tone: 'danger',
    });
    if (isConfirmed) remove.mutate(id, { onSuccess: () => toast.success('Conta excluída') });
  }

  // The default account can't be archived or deleted from here, so both items are hidden and the
  // separator is left out. Another account has to be made the default first.
  return (
    <RowMenu
      label={`Ações de ${name}`}
      size="sm"
      items={[
        { label: 'Editar conta', icon: <PencilSimple />, onSelect: onEdit },
        {
          label: 'Formas de pagamento',
          icon: <CreditCard />,
          onSelect: onRoute,
          hidden: !isActive,
        },
        {
          label: 'Nova transferência',
          icon: <ArrowsLeftRight />,
          // Carries this account's id in the query as "de", next to the "nova" flag.
          onSelect: () => navigate(withQuery(paths.transfers, { nova: 1, de: id })),
          hidden: !isActive,
        },
        {
          label: 'Tornar padrão',
          icon: <Star />,
          onSelect: () => change({ isDefault: true }, `${name} agora é a conta padrão`),
          hidden: !isActive || isDefault,
        },
        ...(isDefault ? [] : ['separator' as const]),
        { label: 'Arquivar', icon: <Archive />, onSelect: archive, hidden: !isActive || isDefault },
        {
          label: 'Reativar',
          icon: <ArrowCounterClockwise />,
          onSelect: () => change({ isActive: true }, 'Conta reativada'),
          hidden: isActive,
        },
        {
          label: 'Excluir',
          icon: <Trash />,
          tone: 'danger',
          onSelect: askToDelete,
          hidden: isDefault,
        },
      ]}
    />
  );
}

/*
 * Renders one transfer as a list item with its two accounts, its amount and, if allowed, a button
 * to delete it. The row itself just displays data; the button asks for confirmation and then runs
 * the mutation. Both build the same sentence about the transfer, which names the row, the button
 * and the dialog text alike. A reconciled transfer gets a badge and cannot be deleted from here.
 */
import type { AccountTransfer } from '@torvi/contracts';
import { Badge, IconButton, IconTile, Tooltip, toast, useConfirm } from '@torvi/ui';
import { type MoneyFormatter, useMoney } from '#core/money/useMoney.ts';
import ArrowRight from '~icons/ph/arrow-right-bold';
import LinkSimple from '~icons/ph/link-simple-bold';
import Trash from '~icons/ph/trash';
import Wallet from '~icons/ph/wallet-fill';
import { useTransferMutations } from '../api/transfers.ts';

/**
 * Stands in the visible row for an account whose name is null.
 */
const goneAccount = 'Conta excluída';

interface TransferRowProps {
  transfer: AccountTransfer;
  canDelete: boolean;
}

export function TransferRow({ transfer, canDelete }: TransferRowProps) {
  const money = useMoney();
  const { fromAccount, toAccount, amountCents, description, reconciled } = transfer;
  return (
    <li
      data-row-name={transferName(transfer, money)}
      className="flex min-h-15 gap-3 px-4 py-2 max-sm:items-start max-sm:py-2.5 sm:items-center lg:px-5"
    >
      <IconTile className="size-9 rounded-md max-sm:hidden [&_svg]:size-4.5">
        <Wallet />
      </IconTile>
      {/* On phones, the amount stands below the account names, which may be long. */}
      <div className="grid min-w-0 grow items-center gap-x-3 wrap-anywhere sm:grid-cols-[minmax(0,1fr)_auto]">
        <div className="min-w-0">
          <p className="line-clamp-4 font-medium">
            {fromAccount.name ?? goneAccount}{' '}
            <ArrowRight
              role="img"
              aria-label="para"
              className="inline size-3.5 align-[-0.1em] text-ink-3"
            />{' '}
            {toAccount.name ?? goneAccount}
          </p>
          {(reconciled || description) && (
            <p className="flex flex-wrap items-center gap-x-2 gap-y-1 text-caption text-ink-3">
              {reconciled && (
                <Badge tone="info">
                  <LinkSimple aria-hidden="true" />
                  Conciliada
                </Badge>
              )}
              <span className="line-clamp-2">{description}</span>
            </p>
          )}
        </div>
        <span className="font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums">
          {money(amountCents)}
        </span>
      </div>
      {canDelete && <DeleteButton transfer={transfer} />}
    </li>
  );
}

/**
 * Describes the transfer in one sentence, for example the formatted amount followed by `de Gaveta
 * para destino` when the destination has no name. The fallbacks differ from `goneAccount` because
 * they have to read well after `de` and `para`.
 */
const transferName = (
  { amountCents, fromAccount, toAccount }: AccountTransfer,
  money: MoneyFormatter,
) => `${money(amountCents)} de ${fromAccount.name ?? 'origem'} para ${toAccount.name ?? 'destino'}`;

/**
 * Mounted only when the row has `canDelete`, so members without the permission do not get the
 * button at all.
 */
function DeleteButton({ transfer }: { transfer: AccountTransfer }) {
  const { id, reconciled } = transfer;
  const money = useMoney();
  const confirm = useConfirm();
  const { remove } = useTransferMutations();
  // Serves as the tooltip and as the base of the accessible name. For a reconciled transfer it
  // gives the reason why the button is disabled, and `what` is then left out of the accessible
  // name.
  const label = reconciled
    ? 'Conciliada com o extrato: desfaça a conciliação para excluir'
    : 'Excluir transferência';
  const what = transferName(transfer, money);

  // Waits for the answer of the dialog. Unless the user confirms, nothing is sent.
  async function askToDelete() {
    const isConfirmed = await confirm({
      title: 'Excluir transferência?',
      description: `As duas partes saem juntas: ${what}.`,
      confirmLabel: 'Excluir',
      tone: 'danger',
    });
    // The toast is tied to the success of the mutation, not to the confirmation, so it does not
    // announce a deletion that the server refused.
    if (isConfirmed)
      remove.mutate(id, { onSuccess: () => toast.success('Transferência excluída') });
  }

  return (
    <Tooltip content={label}>
      <IconButton
        aria-label={reconciled ? label : `${label} de ${what}`}
        disabled={reconciled || remove.isPending}
        className="-mr-2"
        onClick={askToDelete}
      >
        <Trash />
      </IconButton>
    </Tooltip>
  );
}

/*
 * Form sheet that registers a transfer between two accounts. The form starts from `start`, checks
 * the typed values against the shared schema, and on submit passes them to `send`, which tidies
 * the texts and runs the mutation. Success leads to `finish`, which shows a toast and closes the
 * sheet; a failure goes back to the form. The account list feeds both selects, the balance line
 * and the name in the toast.
 */
import {
  type AccountTransferInput,
  accountTransferSchema,
  type FinanceAccount,
  faultsIn,
  maxEntryTextLength,
} from '@torvi/contracts';
import { FormSheet, IconButton, MoneyInput, toast } from '@torvi/ui';
import { DayInput } from '#core/form/DayInput.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { useToday } from '#core/session/useToday.ts';
import ArrowsDownUp from '~icons/ph/arrows-down-up';
import { useAccountList } from '../api/accounts.ts';
import { useTransferMutations } from '../api/transfers.ts';
import { AccountIcon } from '../shared/AccountIcon.tsx';
import { AccountSelect } from '../shared/AccountSelect.tsx';
import { NotesField } from '../shared/CommonFields.tsx';

/**
 * The parent owns the open state. The sheet asks to be closed through `onOpenChange` and does not
 * hide itself.
 */
interface TransferSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Initial values of the form, for example from a bank statement line. */
  start: Partial<AccountTransferInput>;
}

/**
 * The submit button needs a known origin, a selected destination and an amount above zero, so a
 * fresh form with 0 cents cannot be sent. The swap button passes both accounts in one `form.set`
 * call, with both values read before the change; two calls that depended on each other could lose
 * one of them.
 */
export function TransferSheet({ open, onOpenChange, start }: TransferSheetProps) {
  const money = useMoney();
  const today = useToday();
  const { create } = useTransferMutations();
  // The accounts are requested only while the sheet is open. Until they arrive the list is empty,
  // so `origin` is undefined even if an account was preselected.
  const accounts = useAccountList({ enabled: open }).data?.accounts ?? [];
  // Fields missing from `start` fall back to an empty account, 0 cents and today. `description`
  // and `notes` start empty even if `start` has them, so a caller that wants to prefill them must
  // add them here.
  const form = useForm(
    () => ({
      fromAccountId: start.fromAccountId ?? '',
      toAccountId: start.toAccountId ?? '',
      amountCents: start.amountCents ?? 0,
      date: start.date ?? today,
      description: '',
      notes: '',
    }),
    (typed) => faultsIn(accountTransferSchema, typed),
  );
  const { values } = form;
  // Looked up by id on each render, so it follows the select. When undefined, the balance line is
  // hidden and the submit button stays disabled.
  const origin = accounts.find(({ id }) => id === values.fromAccountId);

  // Works with the values that were sent rather than the form's current ones, so the toast matches
  // the registered transfer.
  function finish({ amountCents, fromAccountId: from }: AccountTransferInput) {
    // The fallback covers an account that is no longer in the list when the response arrives.
    const name = accounts.find(({ id }) => id === from)?.name ?? 'origem';
    toast.success('Transferência registrada', {
      description: `${money(amountCents)} saíram de ${name}.`,
    });
    onOpenChange(false);
  }

  // Optional texts are trimmed, and blank ones are sent as null. For example, three spaces become
  // an empty string and then null, while `' Depósito '` becomes `'Depósito'`. The remaining fields
  // go out as typed.
  const send = (typed: typeof values) =>
    create.mutate(
      {
        ...typed,
        description: typed.description.trim() || null,
        notes: typed.notes.trim() || null,
      },
      {
        onSuccess: () => finish(typed),
        // Hands the failure to the form and leaves the sheet open with the typed values, since
        // `onOpenChange` is called only in `finish`. `void` marks the result as deliberately
        // ignored.
        onError: (failure) => void form.refuse(failure),
      },
    );

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Nova transferência"
      description="O dinheiro sai de uma conta e entra na outra, no mesmo dia."
      cancelLabel="Cancelar"
      submitLabel="Transferir"
      canSubmit={Boolean(origin && values.toAccountId && values.amountCents > 0)}
      isSending={create.isPending}
      onSubmit={form.submit(send)}
    >
      <div className="grid grid-cols-[minmax(0,1fr)_auto] items-center gap-x-3 gap-y-3">
        <FormField form={form} name="fromAccountId" label="Sai de" required>
          {(control) => (
            <AccountSelect
              {...control}
              {...form.text('fromAccountId')}
              accounts={accounts}
              emptyLabel="Escolha a conta de origem"
            />
          )}
        </FormField>
        <IconButton
          variant="outline"
          aria-label="Inverter origem e destino"
          className="col-start-2 row-span-2 row-start-1"
          onClick={() =>
            form.set({ fromAccountId: values.toAccountId, toAccountId: values.fromAccountId })
          }
        >
          <ArrowsDownUp />
        </IconButton>
        <FormField form={form} name="toAccountId" label="Entra em" required>
          {(control) => (
            <AccountSelect
              {...control}
              {...form.text('toAccountId')}
              accounts={accounts.filter(({ id }) => id !== values.fromAccountId)}
              // If the user changes the origin to the account that is selected here, this account is no longer an
              // option. Its name stays visible until the user selects another destination.
              chosenName={origin?.name}
              emptyLabel="Escolha a conta de destino"
            />
          )}
        </FormField>
      </div>
      {origin && <OriginBalance account={origin} />}
      <div className="grid grid-cols-2 gap-3">
        <FormField form={form} name="amountCents" label="Valor" required>
          {(control) => (
            <MoneyInput {...control} inputSize="lg" {...form.value('amountCents')} allowEmpty />
          )}
        </FormField>
        <FormField form={form} name="date" label="Data" required>
          {(control) => (
            <DayInput {...control} {...form.value('date')} inputSize="lg" today={today} />
          )}
        </FormField>
      </div>
      <TextField
        form={form}
        name="description"
        label="Descrição"
        maxLength={maxEntryTextLength}
        placeholder="Ex.: Depósito do caixa no banco"
      />
      <NotesField form={form} />
    </FormSheet>
  );
}

/**
 * Shows the balance as the account list reports it. The amount being typed is not subtracted, so
 * the figure does not change while the user fills in the form.
 */
function OriginBalance({ account }: { account: FinanceAccount }) {
  const money = useMoney();
  const { type, color, name, balanceCents } = account;
  return (
    <p className="flex items-center gap-2 text-label text-ink-2">
      <AccountIcon type={type} color={color} size="sm" />
      <span>
        Saldo de {name} hoje: {money(balanceCents)}
      </span>
    </p>
  );
}

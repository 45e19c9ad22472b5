/*
 * Creates or edits an account in one sheet, depending on whether an account is passed in. The form
 * starts from values derived from that account, and AccountFormSheet sends either a full request
 * or only the fields that differ from the saved values. The opening balance has its own part,
 * which writes to the same form and marks amounts and dates the user has typed. The sheet closes
 * after a success, and a failure goes back to the form.
 */
import {
  type FinanceAccount,
  financeAccountTypeLabels,
  financeAccountTypes,
  maxLabelLength,
} from '@torvi/contracts';
import { FormSheet, MoneyInput, OptionCards, SegmentedControl, SwitchRow, toast } from '@torvi/ui';
import { DayInput } from '#core/form/DayInput.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { type Form, useForm } from '#core/form/useForm.ts';
import { useToday } from '#core/session/useToday.ts';
import { useAccountList, useAccountMutations } from '../../api/accounts.ts';
import { AccountIcon, accountTypeIcons } from '../../shared/AccountIcon.tsx';
import { accountTypeDescriptions } from '../../shared/accountTexts.ts';
import { ColorField } from '../../shared/ColorField.tsx';
import {
  type AccountFormValues,
  accountChanges,
  accountColors,
  accountFaults,
  accountRequest,
  valuesOf,
} from './accountForm.ts';

interface AccountFormSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Absent: a new account is created. */
  account?: FinanceAccount | undefined;
}

/**
 * Built once when the module loads, since the options depend on no props or state.
 */
const typeOptions = financeAccountTypes.map((type) => {
  const Icon = accountTypeIcons[type];
  return {
    value: type,
    label: financeAccountTypeLabels[type],
    description: accountTypeDescriptions[type],
    icon: <Icon />,
  };
});

export function AccountFormSheet({ open, onOpenChange, account }: AccountFormSheetProps) {
  const today = useToday();
  const { create, update } = useAccountMutations();
  // The starting values come from a function that uses today, because an account without an
  // opening date gets the current day as a suggestion.
  const form = useForm(() => valuesOf(account, today), accountFaults);
  const { name, type, color } = form.values;
  // The list serves only to suggest a default for a new account, so it isn't enabled while
  // editing.
  const { data } = useAccountList({ enabled: !account });
  // The first bank account is suggested as the default, since most bills are paid from it.
  const isFirstBank =
    !account && type === 'bank' && data?.accounts.every((each) => each.type !== 'bank');
  // The user's own choice comes first, then the suggestion. With no bank account in the list,
  // picking the bank type turns the switch on, and picking cash turns it off again until the user
  // sets it. While the list is loading, the suggestion is undefined and the switch is off.
  const isDefault = form.values.isDefault ?? isFirstBank ?? false;

  function send(values: AccountFormValues) {
    const outcome = {
      onSuccess: () => {
        // Only a new account gets the hint about payment methods, since choosing them is a
        // separate step after creation.
        if (account) toast.success('Conta atualizada');
        else {
          toast.success('Conta criada', {
            description: 'Escolha as formas de pagamento que caem nela.',
          });
        }
        onOpenChange(false);
      },
      // The sheet stays open with the typed values, because only onSuccess closes it.
      onError: (failure: Error) => void form.refuse(failure),
    };
    // The isDefault shown in the switch is put into the request, since the form's own value may
    // still be undefined. Without it, the suggestion would be visible but not sent.
    if (!account) return create.mutate(accountRequest({ ...values, isDefault }), outcome);
    // Compares with the form's saved values, so the request holds only what this user changed.
    // Sending all fields could undo a change somebody else made while the sheet was open.
    update.mutate({ id: account.id, input: accountChanges(values, form.get().saved) }, outcome);
  }

  // The default account shows a sentence in place of the switch, so it can't be unset here;
  // another account has to take over. For an archived account the switch is disabled. A name of
  // spaces alone doesn't enable the submit button.
  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={account ? 'Editar conta' : 'Nova conta'}
      cancelLabel="Cancelar"
      submitLabel={account ? 'Salvar conta' : 'Criar conta'}
      canSubmit={name.trim() !== ''}
      isSending={create.isPending || update.isPending}
      onSubmit={form.submit(send)}
    >
      <section className="grid grid-cols-1 gap-1.5">
        <h3 className="text-label font-medium">Tipo</h3>
        <OptionCards aria-label="Tipo" options={typeOptions} {...form.value('type')} />
      </section>
      <TextField
        form={form}
        name="name"
        label="Nome"
        required
        maxLength={maxLabelLength}
        placeholder="Ex.: Conta Nubank"
      />
      <TextField
        form={form}
        name="institution"
        label="Banco ou instituição"
        maxLength={maxLabelLength}
        placeholder="Opcional"
      />
      <section className="grid grid-cols-1 gap-1.5">
        <h3 className="text-label font-medium">Cor</h3>
        <div className="flex items-center gap-4">
          <AccountIcon type={type} color={color} size="lg" />
          <ColorField aria-label="Cor da conta" colors={accountColors} {...form.value('color')} />
        </div>
      </section>
      <OpeningBalance form={form} today={today} />
      {account?.isDefault ? (
        <p className="text-label text-ink-2">Esta é a conta padrão da loja.</p>
      ) : (
        <SwitchRow
          title="Conta padrão"
          description="Recebe as vendas em dinheiro sem conta definida e já vem escolhida ao registrar um pagamento."
          checked={isDefault}
          disabled={account?.isActive === false}
          onCheckedChange={(checked) => form.set({ isDefault: checked })}
        />
      )}
    </FormSheet>
  );
}

/**
 * Edits the amount and its sign as separate fields: the user types how much, and the control below
 * says whether it is owed. An opening balance of -350_00 is thus 350_00 with the negative option
 * chosen. For a credit card, that option is worded as an open bill.
 */
function OpeningBalance({ form, today }: { form: Form<AccountFormValues>; today: string }) {
  const { type, isNegative, openingBalanceCents, openingDate } = form.values;
  // Marks the opening as typed along with the new value. Even if the user enters the suggested
  // amount or date again, accountChanges then sends both, which it wouldn't do for equal values
  // alone.
  const write = (opening: Partial<AccountFormValues>) =>
    form.set({ ...opening, isOpeningTyped: true });
  // The sign is set without that mark. With an amount other than zero, the new sign already makes
  // a difference to send, and with zero there is nothing to change. The day can't be later than
  // today.
  return (
    <section className="grid grid-cols-1 gap-3 rounded-2xl border border-line p-4">
      <div>
        <h3 className="font-semibold">Saldo inicial</h3>
        <p className="text-caption text-ink-3">
          Quanto havia na conta no começo do dia. As vendas do dia, o Torvi soma sozinho.
        </p>
      </div>
      <div className="grid grid-cols-2 gap-3">
        <FormField form={form} name="openingBalanceCents" label="Valor">
          {(control) => (
            <MoneyInput
              {...control}
              value={openingBalanceCents}
              onChange={(cents) => write({ openingBalanceCents: cents })}
            />
          )}
        </FormField>
        <FormField
          form={form}
          name="openingDate"
          label="Data do saldo"
          hint="O que veio antes não conta."
        >
          {(control) => (
            <DayInput
              {...control}
              value={openingDate}
              onChange={(day) => write({ openingDate: day })}
              max={today}
              today={today}
            />
          )}
        </FormField>
      </div>
      <SegmentedControl
        aria-label="Sinal do saldo inicial"
        size="sm"
        value={isNegative ? 'negative' : 'positive'}
        onChange={(sign) => form.set({ isNegative: sign === 'negative' })}
        options={[
          { value: 'positive', label: 'Saldo positivo' },
          {
            value: 'negative',
            label: type === 'credit_card' ? 'Fatura em aberto (negativo)' : 'Saldo negativo',
          },
        ]}
      />
    </section>
  );
}

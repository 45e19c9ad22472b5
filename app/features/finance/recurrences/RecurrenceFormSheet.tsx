/*
 * Shows one form for both creating and editing a recurring expense or income. The values live in
 * `useForm`, which fills them from the saved recurrence, or from defaults and today's date, and
 * checks them as the request that would be sent. Submitting runs `send`, which creates from the
 * full request or updates with only the changed fields. Both ways end in `finish`, which reports
 * the effect on the bills and closes the sheet, while a failure goes back to the form.
 */
import {
  digitsOnly,
  maxEntryTextLength,
  maxNameLength,
  type Recurrence,
  type RecurrenceResult,
  recurrenceFrequencies,
  recurrenceFrequencyLabels,
} from '@torvi/contracts';
import {
  FormSheet,
  Input,
  MoneyInput,
  Notice,
  OptionCards,
  replacedByTyping,
  Select,
  SwitchRow,
  toast,
} from '@torvi/ui';
import { DayInput } from '#core/form/DayInput.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useToday } from '#core/session/useToday.ts';
import CalendarDots from '~icons/ph/calendar-dots';
import { useAccountList } from '../api/accounts.ts';
import { useFinanceCategories } from '../api/categories.ts';
import { useRecurrenceMutations } from '../api/recurrences.ts';
import { AccountSelect } from '../shared/AccountSelect.tsx';
import { CategoryOptions } from '../shared/CategoryOptions.tsx';
import { NotesField, SupplierField } from '../shared/CommonFields.tsx';
import { useSupplierAccess } from '../shared/useSupplierAccess.ts';
import {
  checkRecurrenceForm,
  dueDay,
  initialRecurrenceValues,
  recurrenceChanges,
  recurrenceRequest,
} from './recurrenceForm.ts';
import { billsText } from './recurrenceTexts.ts';

/**
 * The parent holds the open state. The sheet asks to be closed through `onOpenChange`, also after
 * a successful save.
 */
interface RecurrenceFormSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Null: a new recurrence is created. */
  recurrence: Recurrence | null;
}

/** Creates or edits a recurring expense or income. */
export function RecurrenceFormSheet({ open, onOpenChange, recurrence }: RecurrenceFormSheetProps) {
  const today = useToday();
  // Both callbacks need `recurrence`. A new one starts as a monthly expense from today with amount
  // 0 and no typed day. The check needs the saved one because the due day that is sent depends on
  // it: null may stay null only while the start date and the day are unchanged.
  const form = useForm(
    () => initialRecurrenceValues(recurrence, today),
    (typed) => checkRecurrenceForm(typed, recurrence),
  );
  const { values } = form;
  // Follows the type chosen in the form, not the saved one, so labels change as soon as the user
  // switches the type.
  const isIncome = values.type === 'income';
  // The hook comes first on purpose. With `!isIncome` in front, the hook would be skipped for
  // income, and React needs the same hooks in the same order on each render. A supplier picked
  // before a switch to income stays in the form values, and `recurrenceRequest` sends null for it.
  const picksSupplier = useSupplierAccess() && !isIncome;
  const accounts = useAccountList().data?.accounts ?? [];
  // Empty until the list has loaded. The select then adds an option for the chosen category under
  // the recurrence's own category name, so that the current value has an option to match.
  const categories = useFinanceCategories().data ?? [];
  const { create, update } = useRecurrenceMutations();

  // Shared end of both mutations. `billsText` returns undefined when no bill was created, updated
  // or removed, and the toast then has only its title.
  function finish(title: string, result: RecurrenceResult) {
    toast.success(title, { description: billsText(result) });
    onOpenChange(false);
  }

  function send() {
    // `saved` is a set of form values here, not the stored recurrence. It's the starting point
    // that `recurrenceChanges` compares the typed values with.
    const { values: typed, saved } = form.get();
    // Hands the failure to the form. As `finish` runs only on success, the sheet stays open and
    // the typed values aren't lost.
    const onError = (failure: unknown) => void form.refuse(failure);
    // A new recurrence sends every field. Without a saved one, the due day is a number unless the
    // frequency is weekly: a start on 2026-03-10 with no typed day sends 10. The return keeps the
    // update below from running.
    if (!recurrence) {
      return create.mutate(recurrenceRequest(typed, null), {
        onSuccess: (result) => finish(`${isIncome ? 'Receita' : 'Despesa'} fixa criada`, result),
        onError,
      });
    }
    // Sends only what differs, so a note edited here doesn't undo a pause made on another device.
    // Both sides go through `recurrenceRequest` first, which trims texts and turns empty choices
    // into null, so a space added after the description is no change. `applyToPending` is sent
    // each time, as it tells the server how to apply the rest.
    update.mutate(
      { id: recurrence.id, input: recurrenceChanges(typed, saved, recurrence) },
      { onSuccess: (result) => finish('Alterações salvas', result), onError },
    );
  }

  // Switching the type clears the category, since the options depend on the type; picking the
  // current type again keeps it. The day field shows `dueDay`: on a new recurrence it follows the
  // start date until something is typed. A cleared field holds an empty string rather than null,
  // so it stays empty on screen and is sent as day 1. Typed text is cut to two digits, and 45 is
  // sent as 31. Weekly recurrences hide the field and send null.
  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      modalLocked
      title={recurrence ? 'Editar' : isIncome ? 'Nova receita fixa' : 'Nova despesa fixa'}
      cancelLabel="Cancelar"
      submitLabel={recurrence ? 'Salvar alterações' : 'Salvar'}
      canSubmit={values.description.trim() !== '' && values.amountCents > 0}
      isSending={create.isPending || update.isPending}
      onSubmit={form.submit(send)}
    >
      <OptionCards
        aria-label="Tipo"
        value={values.type}
        onChange={(type) => type !== values.type && form.set({ type, categoryId: '' })}
        options={[
          { value: 'expense', label: 'Despesa fixa', description: 'Aluguel, salário, internet' },
          {
            value: 'income',
            label: 'Receita fixa',
            description: 'Aluguel recebido, mensalidade',
          },
        ]}
      />
      <TextField
        form={form}
        name="description"
        label="Descrição"
        required
        maxLength={maxEntryTextLength}
        placeholder="Ex.: Aluguel da loja"
      />
      <div className="grid grid-cols-2 items-start gap-3">
        <FormField form={form} name="amountCents" label="Valor" required>
          {(control) => (
            <MoneyInput {...control} {...form.value('amountCents')} inputSize="lg" allowEmpty />
          )}
        </FormField>
        <FormField form={form} name="frequency" label="Frequência">
          {(control) => (
            <Select
              {...control}
              className="h-12"
              value={values.frequency}
              onChange={({ target }) =>
                form.set({ frequency: target.value as typeof values.frequency })
              }
            >
              {recurrenceFrequencies.map((frequency) => (
                <option key={frequency} value={frequency}>
                  {recurrenceFrequencyLabels[frequency]}
                </option>
              ))}
            </Select>
          )}
        </FormField>
      </div>
      <div className="grid grid-cols-2 items-start gap-3 sm:grid-cols-3">
        {values.frequency !== 'weekly' && (
          <FormField
            form={form}
            name="day"
            label="Dia do vencimento"
            hint="31 vira o último dia do mês."
          >
            {(control) => (
              <Input
                {...control}
                {...replacedByTyping}
                value={dueDay(values)}
                onChange={({ target }) => form.set({ day: digitsOnly(target.value).slice(0, 2) })}
                inputMode="numeric"
                autoComplete="off"
              />
            )}
          </FormField>
        )}
        <FormField
          form={form}
          name="startDate"
          label="Começa em"
          hint={!recurrence && 'Já lançou a conta deste mês? Comece no próximo.'}
        >
          {(control) => <DayInput {...control} {...form.value('startDate')} today={today} />}
        </FormField>
        <FormField form={form} name="endDate" label="Termina em" hint="Vazio: sem fim.">
          {(control) => <DayInput {...control} {...form.value('endDate')} min={values.startDate} />}
        </FormField>
      </div>
      <FormField form={form} name="categoryId" label="Categoria">
        {(control) => (
          <Select
            {...control}
            value={values.categoryId}
            onChange={({ target }) => form.set({ categoryId: target.value })}
          >
            <option value="">Sem categoria</option>
            {/* The category may have been created on another device after this list was loaded. */}
            {values.categoryId && !categories.some(({ id }) => id === values.categoryId) && (
              <option value={values.categoryId}>{recurrence?.categoryName}</option>
            )}
            <CategoryOptions categories={categories} type={values.type} />
          </Select>
        )}
      </FormField>
      <FormField
        form={form}
        name="accountId"
        label={isIncome ? 'Conta que recebe' : 'Conta que paga'}
      >
        {(control) => (
          <AccountSelect
            {...control}
            accounts={accounts}
            emptyLabel="Automática"
            chosenName={recurrence?.accountName}
            value={values.accountId}
            onChange={({ target }) => form.set({ accountId: target.value })}
          />
        )}
      </FormField>
      {picksSupplier && <SupplierField form={form} />}
      <TextField
        form={form}
        name="counterparty"
        label={isIncome ? 'Quem paga' : 'Favorecido'}
        maxLength={maxNameLength}
        placeholder="Opcional"
      />
      <NotesField form={form} />
      <div className="rounded-xl border border-line px-3.5">
        <SwitchRow
          title="Ativa"
          description="Pausada, nada novo é lançado e as contas em aberto a partir de hoje saem."
          checked={values.isActive}
          onCheckedChange={(isActive) => form.set({ isActive })}
        />
        {recurrence && (
          <SwitchRow
            title="Atualizar as contas em aberto"
            description="Valor, categoria e conta novos valem para as contas a partir de hoje. Vencidas e pagas não mudam."
            checked={values.applyToPending}
            onCheckedChange={(applyToPending) => form.set({ applyToPending })}
          />
        )}
      </div>
      {!recurrence && (
        <Notice icon={<CalendarDots />}>
          Ao salvar, o Torvi lança as contas até 45 dias à frente. Início no passado lança no máximo
          os últimos 90 dias.
        </Notice>
      )}
    </FormSheet>
  );
}

import {
  type EntryType,
  entryLocks,
  type FinanceEntry,
  maxCodeLength,
  maxEntryTextLength,
  maxNameLength,
  monthOf,
} from '@torvi/contracts';
import { FormSheet, MoneyInput, Notice, OptionCards, toast, useIsDesktop } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { ApiError } from '#core/api/errors.ts';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { DayInput } from '#core/form/DayInput.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useToday } from '#core/session/useToday.ts';
import Lock from '~icons/ph/lock-fill';
import { useEntry, useEntryMutations } from '../../api/entries.ts';
import { NotesField, SupplierField } from '../../shared/CommonFields.tsx';
import { CompetenceSelect } from '../../shared/CompetenceSelect.tsx';
import { useSupplierAccess } from '../../shared/useSupplierAccess.ts';
import { AccountField } from './AccountField.tsx';
import { EntryCategoryField } from './EntryCategoryField.tsx';
import {
  checkEntryForm,
  entryChanges,
  entryRequest,
  initialEntryValues,
  moneyNews,
  toEntryFormFields,
} from './entryForm.ts';
import { PaidFields } from './PaidFields.tsx';
import { RepeatFields } from './RepeatFields.tsx';

interface EntryFormSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Null: a new entry is created. */
  entry: FinanceEntry | null;
  /** Initial type of a new entry. */
  type: EntryType;
}

/** Creates or edits an entry. A new entry can repeat for several months. */
export function EntryFormSheet({
  open,
  onOpenChange,
  entry: opened,
  type: startType,
}: EntryFormSheetProps) {
  // A colleague may change the entry while the form is open. An entry that was cached before may be older than `opened`.
  const { data: latest, isFetchedAfterMount } = useEntry(opened?.id);
  const entry = (isFetchedAfterMount && latest) || opened;
  const day = { today: useToday(), zone: useMe().company.timezone };
  const form = useForm(
    () => initialEntryValues(entry, startType, day),
    (typed) => checkEntryForm(typed, day.today),
  );
  const { values } = form;
  const follow = useEffectEvent(() => form.follow(initialEntryValues(entry, startType, day)));
  useEffect(() => {
    if (entry) follow();
  }, [entry]);
  const entryAtInput = useSeenValues(entry, form.hasChanges() ? form.inputs : null);
  const isDesktop = useIsDesktop();
  const isIncome = values.type === 'income';
  const locks = entry ? entryLocks(entry) : null;
  const hasFixedAmount = Boolean(locks?.amount);
  const lockedReason = locks?.amount ?? locks?.payment;
  const picksSupplier = useSupplierAccess() && !isIncome;
  const { create, update } = useEntryMutations();
  const money = useMoney();
  const news = opened && entry && !update.isSuccess && moneyNews(opened, entry, money);

  function finish(title: string, description?: string) {
    toast.success(title, { description });
    onOpenChange(false);
  }

  function refuse(failure: unknown) {
    if (failure instanceof ApiError) form.tellFaults(toEntryFormFields(failure.fields), failure);
  }

  function send() {
    if (entry && entryAtInput) {
      const input = entryChanges(form.get().values, entry, day);
      const onSuccess = () => finish('Lançamento atualizado');
      return update.mutate({ entry: entryAtInput, input }, { onSuccess, onError: refuse });
    }
    create.mutate(entryRequest(form.get().values), {
      onSuccess({ entries: { length } }) {
        if (length === 1) finish('Lançamento criado');
        else finish(`${length} lançamentos criados`, 'Um para cada mês, com o mesmo valor.');
      },
      onError: refuse,
    });
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      modalLocked={form.hasChanges()}
      title={entry ? 'Editar lançamento' : isIncome ? 'Nova receita' : 'Nova despesa'}
      // In the header, which stays in view wherever the user has scrolled.
      description={
        news && (
          <span role="alert" className="font-semibold text-warning">
            {news}
          </span>
        )
      }
      cancelLabel="Cancelar"
      submitLabel={
        entry ? 'Salvar alterações' : values.repeat ? 'Criar lançamentos' : 'Salvar lançamento'
      }
      canSubmit={values.description.trim() !== '' && values.amountCents > 0 && !entry?.transferId}
      isSending={create.isPending || update.isPending}
      onSubmit={form.submit(send)}
    >
      {lockedReason && (
        <Notice tone="warning" icon={<Lock />}>
          {lockedReason}
        </Notice>
      )}
      <OptionCards
        aria-label="Tipo"
        value={values.type}
        // A change of type clears the category, since each category is either for income or for expenses.
        onChange={(type) => type !== values.type && form.set({ type, categoryId: '' })}
        options={[
          {
            value: 'income',
            label: 'Receita',
            description: 'Dinheiro que entra',
            disabled: hasFixedAmount && !isIncome,
          },
          {
            value: 'expense',
            label: 'Despesa',
            description: 'Conta a pagar',
            disabled: hasFixedAmount && isIncome,
          },
        ]}
      />
      <TextField
        form={form}
        name="description"
        label="Descrição"
        required
        // On phones, the field doesn't get the focus automatically, because the keyboard would cover the form.
        autoFocus={isDesktop && !entry}
        maxLength={maxEntryTextLength}
        placeholder={isIncome ? 'Ex.: Venda para empresa' : 'Ex.: Aluguel da loja'}
      />
      <div className="grid grid-cols-2 items-start gap-3">
        <FormField form={form} name="amountCents" label="Valor" required>
          {(control) => (
            <MoneyInput
              {...control}
              {...form.value('amountCents')}
              inputSize="lg"
              allowEmpty
              disabled={hasFixedAmount}
            />
          )}
        </FormField>
        <FormField form={form} name="dueDate" label="Vencimento" required>
          {(control) => <DayInput {...control} {...form.value('dueDate')} inputSize="lg" />}
        </FormField>
      </div>
      <EntryCategoryField form={form} entry={entry} />
      <AccountField form={form} entry={entry} isLocked={Boolean(locks?.account)} />
      <FormField
        form={form}
        name="competenceMonth"
        label="Competência"
        hint="Mês do resultado (DRE)."
      >
        {(control) => (
          <CompetenceSelect
            {...control}
            value={values.competenceMonth}
            onChange={(competenceMonth) => form.set({ competenceMonth })}
            usual={monthOf(values.dueDate || day.today)}
            usualLabel="Mês do vencimento"
          />
        )}
      </FormField>
      <PaidFields form={form} entry={entry} today={day.today} />
      {picksSupplier && <SupplierField form={form} />}
      <TextField
        form={form}
        name="counterparty"
        label={isIncome ? 'Cliente ou pagador' : 'Favorecido'}
        maxLength={maxNameLength}
        placeholder={isIncome ? 'Ex.: Marina Duarte' : 'Ex.: Imobiliária Bela Vista'}
      />
      <TextField
        form={form}
        name="documentNumber"
        label="Nº do documento"
        hint="Boleto, nota ou contrato"
        maxLength={maxCodeLength}
        placeholder="Opcional"
      />
      <NotesField form={form} />
      {entry?.installments && (
        <p className="text-label text-ink-2">
          {`Parcela ${entry.installment} de ${entry.installments}. As alterações valem só para esta parcela.`}
        </p>
      )}
      {!entry && <RepeatFields form={form} />}
    </FormSheet>
  );
}

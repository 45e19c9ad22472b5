import { countLabel, type EntryType, type FinanceEntry, sumOf } from '@torvi/contracts';
import { Field, FormSheet } from '@torvi/ui';
import { useState } from 'react';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { useToday } from '#core/session/useToday.ts';
import { useAccountList } from '../../api/accounts.ts';
import { AccountSelect } from '../../shared/AccountSelect.tsx';
import { PaidDayField } from '../../shared/PaidDayField.tsx';
import { useEntryBatch } from './useEntryBatch.ts';

export interface BatchSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  entries: readonly FinanceEntry[];
  /** Called after the change. Closes the sheet and clears the selection. */
  onDone: () => void;
}

/** Marks all selected entries as paid on the same day. */
export function BatchPaySheet({ open, onOpenChange, entries, onDone }: BatchSheetProps) {
  const money = useMoney();
  const today = useToday();
  const [paidAt, setPaidAt] = useState(today);
  const [accountId, setAccountId] = useState('');
  const accounts = useAccountList().data?.accounts ?? [];
  // The input is never null, so the amounts count as seen from the moment the sheet opens.
  const seen = useSeenValues(entries, [paidAt, accountId]);
  // Only entries that the sheet still shows are paid. A colleague may have paid or moved others meanwhile.
  const { send, isSending } = useEntryBatch(
    entries.map((entry) => seen.find(({ id }) => id === entry.id) ?? entry),
    onDone,
  );
  const totalOf = (wanted: EntryType) =>
    sumOf(entries, ({ type, amountCents }) => (type === wanted ? amountCents : 0));

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title={`Dar baixa em ${countLabel(entries.length, 'lançamento', 'lançamentos')}`}
      cancelLabel="Cancelar"
      submitLabel="Confirmar baixa"
      canSubmit={entries.length > 0 && paidAt <= today}
      isSending={isSending}
      onSubmit={() =>
        send({ action: 'pay', paidAt, accountId: accountId || null }, (paid) =>
          countLabel(paid, 'baixa registrada', 'baixas registradas'),
        )
      }
    >
      <dl
        data-theme="dark"
        className="grid grid-cols-2 divide-x divide-dark-line rounded-2xl bg-dark-in-card py-3.5 text-ink *:px-4"
      >
        {(['expense', 'income'] as const).map((type) => (
          <div key={type}>
            <dt className="text-label text-ink-2">
              {type === 'expense' ? 'A pagar' : 'A receber'}
            </dt>
            <dd className="font-figures text-figure-lg font-semibold tabular-nums">
              {money(totalOf(type))}
            </dd>
          </div>
        ))}
      </dl>
      <PaidDayField label="Data do pagamento" value={paidAt} onChange={setPaidAt} today={today} />
      <Field
        label="Conta"
        hint="Automática: a conta de cada lançamento, a da forma de pagamento ou a padrão."
      >
        {(control) => (
          <AccountSelect
            {...control}
            accounts={accounts}
            emptyLabel="Automática"
            value={accountId}
            onChange={({ target }) => setAccountId(target.value)}
          />
        )}
      </Field>
    </FormSheet>
  );
}

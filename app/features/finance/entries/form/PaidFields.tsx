import { entryLocks, type FinanceEntry } from '@torvi/contracts';
import { SwitchRow } from '@torvi/ui';
import { DayInput } from '#core/form/DayInput.tsx';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { PaymentMethodField } from '../../shared/PaymentMethodField.tsx';
import type { EntryFormValues } from './entryForm.ts';

interface PaidFieldsProps {
  form: Form<EntryFormValues>;
  entry: FinanceEntry | null;
  today: string;
}

export function PaidFields({ form, entry, today }: PaidFieldsProps) {
  const { type, paid } = form.values;
  const isIncome = type === 'income';
  const isLocked = entry !== null && entryLocks(entry).payment !== null;
  // Entries with an order are refunds. Their payment method determines the account, so a change of method clears the
  // account. If a refund was matched with a bank statement line, it keeps its account.
  const hasOwnAccount = !entry?.orderId || entry.reconciled;
  return (
    <section className="rounded-xl border border-line px-3.5">
      <SwitchRow
        title={isIncome ? 'Já recebido?' : 'Já pago?'}
        description="Entra no saldo da conta na data do pagamento."
        checked={paid}
        disabled={isLocked}
        onCheckedChange={(isPaid) => form.set({ paid: isPaid })}
      />
      {paid && (
        <div className="grid grid-cols-2 items-start gap-3 pb-3.5">
          <FormField form={form} name="paidDate" label={isIncome ? 'Recebido em' : 'Pago em'}>
            {(control) => (
              <DayInput {...control} {...form.value('paidDate')} max={today} disabled={isLocked} />
            )}
          </FormField>
          <PaymentMethodField
            value={form.values.paymentMethod}
            onChange={(paymentMethod) =>
              form.set({ paymentMethod, ...(!hasOwnAccount && { accountId: null }) })
            }
          />
        </div>
      )}
    </section>
  );
}

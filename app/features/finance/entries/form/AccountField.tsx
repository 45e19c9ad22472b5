import type { FinanceEntry } from '@torvi/contracts';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { useAccountList } from '../../api/accounts.ts';
import { AccountSelect } from '../../shared/AccountSelect.tsx';
import { accountSourceHints } from '../../shared/accountSourceHints.ts';
import { useAccountResolver } from '../../shared/useAccountResolver.ts';
import type { EntryFormValues } from './entryForm.ts';

interface AccountFieldProps {
  form: Form<EntryFormValues>;
  entry: FinanceEntry | null;
  isLocked: boolean;
}

/**
 * Selects the entry's account. Until the user chooses one, the field shows the account that would be used today. This
 * suggestion isn't saved, since it may change before the entry is paid.
 */
export function AccountField({ form, entry, isLocked }: AccountFieldProps) {
  const { data } = useAccountList();
  const resolve = useAccountResolver();
  const { type, accountId, paymentMethod } = form.values;
  const usual = accountId === null ? resolve({ method: paymentMethod }) : null;
  const isOwn = accountId !== null && accountId !== '' && accountId === entry?.accountId;
  const source = isOwn ? 'entry' : usual?.source;
  return (
    <FormField
      form={form}
      name="accountId"
      label={type === 'income' ? 'Conta que recebe' : 'Conta que paga'}
      hint={isLocked ? 'Travada pela conciliação.' : source && accountSourceHints[source]}
    >
      {(control) => (
        <AccountSelect
          {...control}
          accounts={data?.accounts ?? []}
          emptyLabel="Automática"
          chosenName={isOwn ? entry.accountName : null}
          value={accountId ?? usual?.id ?? ''}
          disabled={isLocked}
          onChange={({ target }) => form.set({ accountId: target.value })}
        />
      )}
    </FormField>
  );
}

import type { AccountSource, FinanceEntry } from '@torvi/contracts';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { useAccountList } from '../../api/accounts.ts';
import { AccountSelect } from '../../shared/AccountSelect.tsx';
import { accountSourceHints } from '../../shared/accountSourceHints.ts';
import { useAccountResolver } from '../../shared/useAccountResolver.ts';
import type { EntryFormValues } from './entryForm.ts';

interface FormAccount {
  id: string;
  source: AccountSource | null;
}

/** Until somebody picks an account, it is the one where such money usually goes. */
export function useSuggestedAccount(
  { accountId, paymentMethod }: EntryFormValues,
  entry: FinanceEntry | null,
): FormAccount {
  const resolve = useAccountResolver();
  if (accountId === null) return resolve({ method: paymentMethod }) ?? { id: '', source: null };
  const isOwn = accountId !== '' && accountId === entry?.accountId;
  return { id: accountId, source: isOwn ? 'entry' : null };
}

interface AccountFieldProps {
  form: Form<EntryFormValues>;
  entry: FinanceEntry | null;
  account: FormAccount;
  isLocked: boolean;
}

export function AccountField({ form, entry, account, isLocked }: AccountFieldProps) {
  const { data } = useAccountList();
  const { id, source } = account;
  return (
    <FormField
      form={form}
      name="accountId"
      label={form.values.type === 'income' ? 'Conta que recebe' : 'Conta que paga'}
      hint={isLocked ? 'Travada pela conciliação.' : source && accountSourceHints[source]}
    >
      {(control) => (
        <AccountSelect
          {...control}
          accounts={data?.accounts ?? []}
          emptyLabel="Automática"
          chosenName={id === entry?.accountId ? entry.accountName : null}
          value={id}
          disabled={isLocked}
          onChange={({ target }) => form.set({ accountId: target.value })}
        />
      )}
    </FormField>
  );
}

import type { FinanceAccount } from '@torvi/contracts';
import { Select, type SelectProps } from '@torvi/ui';

interface AccountSelectProps extends Omit<SelectProps, 'children' | 'placeholder'> {
  accounts: readonly FinanceAccount[];
  /** Text of an empty option. Absent: there is no such option. */
  emptyLabel?: string | undefined;
  /** Name of the selected account, in case it isn't among the options, for example because it was archived. */
  chosenName?: string | null | undefined;
}

/** Selects an account. Archived ones aren't offered. */
export function AccountSelect({ accounts, emptyLabel, chosenName, ...select }: AccountSelectProps) {
  const active = accounts.filter(({ isActive }) => isActive);
  const isArchived = Boolean(select.value) && !active.some(({ id }) => id === select.value);
  return (
    <Select {...select}>
      {emptyLabel !== undefined && <option value="">{emptyLabel}</option>}
      {isArchived && chosenName && <option value={select.value}>{chosenName}</option>}
      {active.map(({ id, name, isDefault }) => (
        <option key={id} value={id}>
          {isDefault ? `${name} (padrão)` : name}
        </option>
      ))}
    </Select>
  );
}

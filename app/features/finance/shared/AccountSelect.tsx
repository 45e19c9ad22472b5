import type { FinanceAccount } from '@torvi/contracts';
import { Select, type SelectProps } from '@torvi/ui';

interface AccountSelectProps extends Omit<SelectProps, 'children' | 'placeholder'> {
  accounts: readonly FinanceAccount[];
  /** Adds an empty choice with this text. */
  emptyLabel?: string | undefined;
  /** The name of the chosen account: it may be archived by now, and is still shown. */
  chosenName?: string | null | undefined;
}

/** One of the accounts that can receive money. */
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

/*
 * Renders a filter as a controlled chip: the caller holds `value`, and both the menu and the clear
 * button only report a wish through `onChange`. The value is looked up among the options, and the
 * option found decides the chip's colours and text, the menu's accessible label and whether the
 * clear button appears.
 */
import type { ReactNode } from 'react';
import CaretDown from '~icons/ph/caret-down-bold';
import X from '~icons/ph/x-bold';
import { ActionMenu } from '../overlays/ActionMenu.tsx';
import { chipClasses } from './chipClasses.ts';

export interface FilterOption<Value extends string> {
  value: Value;
  label: string;
  icon?: ReactNode;
}

interface FilterMenuProps<Value extends string> {
  /** Name of the filtered property, such as "Pagamento". */
  label: string;
  value: Value | null | undefined;
  options: readonly FilterOption<Value>[];
  /** Called with the chosen value. Null: the filter was cleared. */
  onChange: (value: Value | null) => void;
  icon?: ReactNode;
}

/** Shows one filter of a list: a chip that opens a menu of values and names the chosen one. */
export function FilterMenu<Value extends string>({
  label,
  value,
  options,
  onChange,
  icon,
}: FilterMenuProps<Value>) {
  // Null, undefined or a value that no option has finds nothing, so the chip shows the plain
  // label.
  const chosen = options.find((option) => option.value === value);
  // Lower case because the name stands mid-sentence: "Pagamento" gives "Filtrar por pagamento".
  // The chip itself keeps the original spelling.
  const name = label.toLowerCase();
  return (
    <span className="inline-flex shrink-0 items-center">
      <ActionMenu
        align="start"
        label={`Filtrar por ${name}${chosen ? `: ${chosen.label}` : ''}`}
        trigger={
          <button
            type="button"
            className={`${chipClasses({ selected: chosen !== undefined })} touch-area`}
          >
            {icon}
            {chosen ? `${label}: ${chosen.label}` : label}
            <CaretDown aria-hidden="true" className="-mr-0.5" />
          </button>
        }
        items={options.map((option) => ({
          label: option.label,
          icon: option.icon,
          checked: option.value === value,
          // Choosing the checked option again clears the filter: with `value` "a", selecting "a"
          // reports null and selecting "b" reports "b".
          onSelect: () => onChange(option.value === value ? null : option.value),
        }))}
      />
      {chosen && (
        <button
          type="button"
          aria-label={`Limpar filtro de ${name}`}
          onClick={() => onChange(null)}
          className="touch-area grid size-7 place-items-center rounded-full text-ink-3 hover:bg-surface-2 hover:text-ink [&>svg]:size-3.5"
        >
          <X aria-hidden="true" />
        </button>
      )}
    </span>
  );
}

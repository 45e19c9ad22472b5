import { formatInteger } from '@torvi/contracts';
import { Chip } from '@torvi/ui';
import type { ReactNode } from 'react';

interface FilterChipsProps<Value> {
  label: string;
  value: Value;
  onChange: (value: Value) => void;
  options: readonly {
    value: Value;
    label: string;
    /** Number of items that match this filter. */
    count: number;
    icon?: ReactNode;
    hint?: string | undefined;
  }[];
}

/** Shows filters in a row that scrolls sideways up to the edge of the surrounding card or page. */
export function FilterChips<Value>({ label, value, onChange, options }: FilterChipsProps<Value>) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms.
    <div
      role="group"
      aria-label={label}
      className="relative -mx-4 -my-1 flex gap-2 overflow-x-auto px-4 py-1 scrollbar-none sm:-mx-5 sm:px-5"
    >
      {options.map((option) => (
        <Chip
          key={option.label}
          // The row scrolls to the selected filter, because a link may select one that is outside the visible part.
          ref={option.value === value ? reveal : undefined}
          selected={option.value === value}
          onClick={() => onChange(option.value)}
          icon={option.icon}
          title={option.hint}
          className="h-9"
        >
          {option.label}{' '}
          <span className="font-normal tabular-nums opacity-85">{formatInteger(option.count)}</span>
        </Chip>
      ))}
    </div>
  );
}

/** Scrolls the row to the selected filter. `scrollIntoView` would scroll the whole page too. */
function reveal(chip: HTMLElement | null) {
  const row = chip?.parentElement;
  if (chip && row) row.scrollLeft = chip.offsetLeft - (row.clientWidth - chip.offsetWidth) / 2;
}

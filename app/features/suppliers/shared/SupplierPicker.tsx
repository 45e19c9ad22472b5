/*
 * Renders a form field that looks like a select and opens a sheet to choose a supplier. The field
 * keeps only the open state; the chosen id and its name come in as props, and a change goes out
 * through `onChange`. Picking in the sheet and pressing the clear button both end there, the
 * latter with null.
 */
import { controlClasses, cx, type FieldControl, IconButton } from '@torvi/ui';
import { useId, useState } from 'react';
import CaretDown from '~icons/ph/caret-down-bold';
import X from '~icons/ph/x';
import { type PickedSupplier, SupplierSheet } from './SupplierSheet.tsx';

/**
 * The remaining field props are spread onto the button. They can override `aria-invalid`, which
 * comes before them, but not the role or the disabled state, which come after.
 */
interface SupplierPickerProps extends Partial<FieldControl> {
  /** Id of the chosen supplier. Null, undefined or empty: none. */
  value: string | null | undefined;
  /** Name of the chosen supplier, if known. */
  valueName?: string | null | undefined;
  /** Called with null when the user removes the supplier. */
  onChange: (supplier: PickedSupplier | null) => void;
  disabled?: boolean | undefined;
  placeholder?: string | undefined;
  invalid?: boolean | undefined;
}

export function SupplierPicker({
  value,
  valueName,
  onChange,
  disabled,
  placeholder = 'Escolher fornecedor',
  invalid,
  ...control
}: SupplierPickerProps) {
  const [isOpen, setOpen] = useState(false);
  const listId = useId();
  // If true, the clear button takes the place of the caret and the text gets more padding on the
  // right. A disabled field with a supplier keeps the caret, so its value can't be removed.
  const canClear = Boolean(value) && !disabled;

  return (
    <div className="relative">
      <button
        aria-invalid={invalid || undefined}
        {...control}
        type="button"
        // Screen readers read the value of a combobox, but only the label of a plain button.
        role="combobox"
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        aria-controls={listId}
        disabled={disabled}
        onClick={() => setOpen(true)}
        className={cx(
          controlClasses,
          'flex h-11 items-center pl-3.5 text-left',
          canClear ? 'pr-12' : 'pr-3.5',
        )}
      >
        <span className={cx('cut grow', !value && 'text-ink-3')}>
          {value ? valueName || 'Fornecedor' : placeholder}
        </span>
        {!canClear && <CaretDown aria-hidden="true" className="size-4 shrink-0 text-ink-3" />}
      </button>
      {canClear && (
        <IconButton
          aria-label="Tirar o fornecedor"
          onClick={() => onChange(null)}
          className="absolute top-0.5 right-1"
        >
          <X />
        </IconButton>
      )}
      <SupplierSheet
        open={isOpen}
        onOpenChange={setOpen}
        listId={listId}
        value={value || null}
        onPick={(supplier) => {
          // The sheet reports a choice but doesn't close itself. Null arrives here too, when the
          // user picks "Sem fornecedor".
          onChange(supplier);
          setOpen(false);
        }}
      />
    </div>
  );
}

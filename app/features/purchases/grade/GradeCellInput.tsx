import { cx } from '@torvi/ui';
import { QtyTextInput } from '#core/quantity/QtyTextInput.tsx';
import { parsePieces, parseQty } from '#core/quantity/quantities.ts';

interface GradeCellInputProps {
  value: number;
  /** True: allows decimals, for goods bought by weight or length. */
  fractional: boolean;
  onChange: (quantity: number) => void;
  label: string;
  disabled?: boolean | undefined;
  autoFocus?: boolean | undefined;
}

/** Edits the quantity of one variant. The field is empty if the quantity is 0. */
export const GradeCellInput = ({
  value,
  fractional,
  onChange,
  label,
  ...field
}: GradeCellInputProps) => (
  <QtyTextInput
    {...field}
    aria-label={label}
    enterKeyHint="next"
    placeholder="0"
    value={value || null}
    read={(text) => (fractional ? parseQty : parsePieces)(text) || null}
    inputMode={fractional ? 'decimal' : 'numeric'}
    max={99_999}
    onChange={(quantity) => onChange(quantity ?? 0)}
    className={cx(
      'w-12 px-1 sm:w-14 text-center font-semibold tabular-nums placeholder:font-normal',
      value > 0 && 'border-primary bg-primary-soft',
    )}
  />
);

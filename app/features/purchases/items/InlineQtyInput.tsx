import { QtyTextInput } from '#core/quantity/QtyTextInput.tsx';
import { parsePieces, parseQty } from '#core/quantity/quantities.ts';

interface InlineQtyInputProps {
  value: number;
  onChange: (quantity: number) => void;
  label: string;
  /** True: allows decimals, for goods sold by weight or length. */
  fractional?: boolean | undefined;
  disabled?: boolean | undefined;
  min?: number | undefined;
  form?: string | undefined;
}

/** Edits a quantity in a list. If the user empties the field, the last quantity still applies. */
export const InlineQtyInput = ({
  onChange,
  label,
  fractional = false,
  min = 0,
  ...field
}: InlineQtyInputProps) => (
  <QtyTextInput
    {...field}
    aria-label={label}
    read={fractional ? parseQty : parsePieces}
    onChange={(quantity) => quantity !== null && onChange(Math.max(min, quantity))}
    className="h-9 rounded-md px-1.5 text-center tabular-nums"
  />
);

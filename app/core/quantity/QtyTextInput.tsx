import { Input, type InputProps, replacedByTyping, useCodeTakenBack } from '@torvi/ui';
import { parsePieces, parseQty } from './quantities.ts';
import { useQtyText } from './useQtyText.ts';

interface QtyTextInputProps extends Omit<InputProps, 'value' | 'onChange' | 'max'> {
  /** Null while the field is empty. */
  value: number | null;
  onChange: (quantity: number | null) => void;
  /** Reads what is typed otherwise than as a plain quantity. */
  read?: ((text: string) => number | null) | undefined;
  /** More can't be typed. */
  max?: number;
}

/** A quantity that is only typed, for rows, cells and measures. `QtyInput` also steps. */
export function QtyTextInput({
  value,
  onChange,
  read = parseQty,
  max = Infinity,
  ...input
}: QtyTextInputProps) {
  const { text, setText, settle } = useQtyText(value, read);
  const takeBackCode = useCodeTakenBack(value, onChange);

  function type(typed: string) {
    const kept = typed.replace(/[^\d,.]/g, '');
    const quantity = read(kept);
    if (quantity !== null && quantity > max) return;
    setText(kept);
    // "7,5," is still 7,5.
    if (kept === '' || parseQty(kept) !== null) onChange(quantity);
  }

  return (
    <Input
      {...replacedByTyping}
      inputMode={read === parsePieces ? 'numeric' : 'decimal'}
      autoComplete="off"
      {...input}
      value={text}
      onChange={({ target }) => type(target.value)}
      onKeyDown={takeBackCode}
      onBlur={settle}
    />
  );
}

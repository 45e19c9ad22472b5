import { Input, type InputProps, replacedByTyping } from '@torvi/ui';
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
  /** A letter makes it no quantity, where it would vanish otherwise: "250 g" is not 250 kg. */
  isMeasure?: boolean;
}

/** A quantity that is only typed, for rows, cells and measures. `QtyInput` also steps. */
export function QtyTextInput({
  value,
  onChange,
  read = parseQty,
  max = Infinity,
  isMeasure = false,
  ...input
}: QtyTextInputProps) {
  const { text, setText, settle } = useQtyText(value, read);

  function type(typed: string) {
    const kept = typed.replace(isMeasure ? /[^\p{L}\d,.]/gu : /[^\d,.]/g, '');
    const quantity = read(kept);
    if (quantity !== null && quantity > max) return;
    setText(kept);
    // "7,5," is still 7,5.
    const isUnfinished = /^[\d,.]+$/.test(kept) && parseQty(kept) === null;
    if (!isUnfinished) onChange(quantity);
  }

  return (
    <Input
      {...replacedByTyping}
      inputMode={read === parsePieces ? 'numeric' : 'decimal'}
      autoComplete="off"
      {...input}
      value={text}
      onChange={({ target }) => type(target.value)}
      onBlur={settle}
    />
  );
}

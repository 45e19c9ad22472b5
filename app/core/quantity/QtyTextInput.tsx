import { Input, type InputProps, replacedByTyping } from '@torvi/ui';
import { parsePieces, parseQty } from './quantities.ts';
import { useQtyText } from './useQtyText.ts';

interface QtyTextInputProps extends Omit<InputProps, 'value' | 'onChange' | 'max'> {
  /** Null: the field is empty, or its text is not a quantity. */
  value: number | null;
  onChange: (quantity: number | null) => void;
  /** Parses the typed text. Absent: the text is a plain quantity. */
  read?: ((text: string) => number | null) | undefined;
  max?: number;
  /**
   * Whether letters stay in the field and make its text invalid. Otherwise letters are removed, which would turn "250
   * g" into 250 kg.
   */
  isMeasure?: boolean;
}

/**
 * Shows a quantity field without buttons, for rows, cells and measures. `QtyInput` has buttons to add or subtract one.
 */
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
    // Keeps the last quantity while the text is incomplete, such as "7,5,".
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

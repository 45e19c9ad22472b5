import { cx, Input, replacedByTyping, useCodeTakenBack } from '@torvi/ui';
import { parsePieces, parseQty } from '#core/quantity/quantities.ts';
import { useQtyText } from '#core/quantity/useQtyText.ts';

interface GradeCellInputProps {
  value: number;
  /** Takes decimals, for goods bought by weight or length. */
  fractional: boolean;
  onChange: (quantity: number) => void;
  label: string;
  disabled?: boolean | undefined;
  autoFocus?: boolean | undefined;
}

const maxQuantity = 99_999;

/** How much of one colour and size. */
export function GradeCellInput({
  value,
  fractional,
  onChange,
  label,
  ...field
}: GradeCellInputProps) {
  /** None leave the cell empty. */
  const read = (text: string) => (fractional ? parseQty : parsePieces)(text) || null;
  const { text, setText, settle } = useQtyText(value || null, read);
  const takeBackCode = useCodeTakenBack(value, onChange);

  function type(typed: string) {
    const kept = typed.replace(/[^\d,.]/g, '');
    const quantity = read(kept) ?? 0;
    if (quantity > maxQuantity) return;
    setText(kept);
    onChange(quantity);
  }

  return (
    <Input
      {...replacedByTyping}
      {...field}
      aria-label={label}
      inputMode={fractional ? 'decimal' : 'numeric'}
      enterKeyHint="next"
      autoComplete="off"
      placeholder="0"
      value={text}
      onChange={(event) => type(event.target.value)}
      onKeyDown={takeBackCode}
      onBlur={settle}
      className={cx(
        'w-12 px-1 sm:w-14 text-center font-semibold tabular-nums placeholder:font-normal',
        value > 0 && 'border-primary bg-primary-soft',
      )}
    />
  );
}

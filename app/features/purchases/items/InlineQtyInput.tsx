import { Input, replacedByTyping, useCodeTakenBack } from '@torvi/ui';
import { parsePieces, parseQty } from '#core/quantity/quantities.ts';
import { useQtyText } from '#core/quantity/useQtyText.ts';

interface InlineQtyInputProps {
  value: number;
  onChange: (quantity: number) => void;
  label: string;
  /** Takes decimals, for goods sold by weight or length. */
  fractional?: boolean | undefined;
  disabled?: boolean | undefined;
  min?: number | undefined;
  form?: string | undefined;
}

/** A quantity in a row of many. Emptied, it keeps the last one. */
export function InlineQtyInput({
  value,
  onChange,
  label,
  fractional = false,
  disabled,
  min = 0,
  form,
}: InlineQtyInputProps) {
  const read = fractional ? parseQty : parsePieces;
  const { text, setText, settle } = useQtyText(value, read);
  const takeBackCode = useCodeTakenBack(value, onChange);

  function type(typed: string) {
    const kept = typed.replace(/[^\d,.]/g, '');
    const quantity = read(kept);
    setText(kept);
    if (quantity !== null) onChange(Math.max(min, quantity));
  }

  return (
    <Input
      {...replacedByTyping}
      form={form}
      aria-label={label}
      inputMode={fractional ? 'decimal' : 'numeric'}
      autoComplete="off"
      disabled={disabled}
      value={text}
      onChange={(event) => type(event.target.value)}
      onKeyDown={takeBackCode}
      onBlur={settle}
      className="h-9 rounded-md px-1.5 text-center tabular-nums"
    />
  );
}

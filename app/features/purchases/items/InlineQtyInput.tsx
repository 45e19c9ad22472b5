import { Input, replacedByTyping, useCodeTakenBack } from '@torvi/ui';
import { parseQty } from '#core/quantity/quantities.ts';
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
  const { text, setText, settle } = useQtyText(value);
  const takeBackCode = useCodeTakenBack(value, onChange);

  function type(typed: string) {
    const kept = typed.replace(fractional ? /[^\d,.]/g : /\D/g, '');
    const quantity = parseQty(kept);
    setText(kept);
    if (quantity !== null) {
      onChange(Math.max(min, fractional ? quantity : Math.round(quantity)));
    }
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

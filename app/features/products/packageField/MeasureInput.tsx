import { roundToDecimals } from '@torvi/contracts';
import { Input, useCodeTakenBack } from '@torvi/ui';
import { parseQty } from '#core/quantity/quantities.ts';
import { useQtyText } from '#core/quantity/useQtyText.ts';

interface MeasureInputProps {
  value: number | null;
  /** Gets null when the field is emptied. */
  onChange: (measure: number | null) => void;
  /** The unit. */
  suffix: string;
  /** Whole numbers instead of one decimal. */
  integer?: boolean | undefined;
  id?: string | undefined;
  disabled?: boolean | undefined;
  placeholder?: string | undefined;
  'aria-invalid'?: true | undefined;
  'aria-describedby'?: string | undefined;
}

/** A weight or a length that may be left open. */
export function MeasureInput({ value, onChange, suffix, integer, ...field }: MeasureInputProps) {
  const { text, setText, settle } = useQtyText(value, read);
  const takeBackCode = useCodeTakenBack(value, onChange);

  function read(typed: string) {
    const measure = parseQty(typed);
    return measure === null ? null : roundToDecimals(measure, integer ? 0 : 1);
  }

  function type(typed: string) {
    const kept = typed.replace(/[^\d,.]/g, '');
    const measure = read(kept);
    setText(kept);
    if (measure !== null || kept === '') onChange(measure);
  }

  return (
    <Input
      {...field}
      value={text}
      inputMode={integer ? 'numeric' : 'decimal'}
      autoComplete="off"
      trailing={<span className="text-label">{suffix}</span>}
      onChange={(event) => type(event.target.value)}
      onKeyDown={takeBackCode}
      onBlur={settle}
      className="[&_input]:pr-9 [&_input]:pl-3 [&_input]:tabular-nums"
    />
  );
}

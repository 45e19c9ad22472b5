import { Field, Input, type InputProps, replacedByTyping, useCodeTakenBack } from '@torvi/ui';
import { parseMeasured } from '#core/quantity/quantities.ts';
import { useQtyText } from '#core/quantity/useQtyText.ts';

interface MeasureFieldProps extends Omit<InputProps, 'value' | 'onChange'> {
  label: string;
  unit: string;
  /** 0 while there is none. */
  value: number;
  onChange: (quantity: number) => void;
}

/** How much of what is sold by weight or measure. */
export function MeasureField({ label, unit, value, onChange, ...input }: MeasureFieldProps) {
  const read = (typed: string) => parseMeasured(typed, unit) || null;
  const { text, setText, settle } = useQtyText(value || null, read);
  function type(typed: string) {
    setText(typed);
    onChange(read(typed) ?? 0);
  }
  const takeBackCode = useCodeTakenBack(text, type);
  return (
    <Field label={label}>
      {(control) => (
        <Input
          {...control}
          {...replacedByTyping}
          {...input}
          inputMode="decimal"
          autoComplete="off"
          trailing={unit}
          value={text}
          onChange={({ target }) => type(target.value)}
          onKeyDown={takeBackCode}
          onBlur={settle}
        />
      )}
    </Field>
  );
}

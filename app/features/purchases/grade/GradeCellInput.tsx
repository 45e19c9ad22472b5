import { cx, Input, replacedByTyping, useCodeTakenBack } from '@torvi/ui';
import { useState } from 'react';
import { formatQtyInput } from '#core/quantity/quantities.ts';

interface GradeCellInputProps {
  /** Whole pieces. */
  value: number;
  onChange: (quantity: number) => void;
  label: string;
  disabled?: boolean | undefined;
  autoFocus?: boolean | undefined;
}

/** How many pieces of one colour and size, up to 99.999. */
export function GradeCellInput({ value, onChange, label, ...field }: GradeCellInputProps) {
  const [typed, setTyped] = useState('');
  const takeBackCode = useCodeTakenBack(value, onChange);
  const shown = Number(typed) === value ? typed : formatQtyInput(value);

  function type(text: string) {
    const digits = text.replace(/\D/g, '').slice(0, 5);
    setTyped(digits);
    onChange(Number(digits));
  }

  return (
    <Input
      {...replacedByTyping}
      {...field}
      aria-label={label}
      inputMode="numeric"
      enterKeyHint="next"
      autoComplete="off"
      placeholder="0"
      value={shown}
      onChange={(event) => type(event.target.value)}
      onKeyDown={takeBackCode}
      className={cx(
        'w-12 px-1 sm:w-14 text-center font-semibold tabular-nums placeholder:font-normal',
        value > 0 && 'border-primary bg-primary-soft',
      )}
    />
  );
}

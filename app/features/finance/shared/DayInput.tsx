import type { DayKey } from '@torvi/contracts';
import { Input, type InputProps } from '@torvi/ui';
import { useState } from 'react';

interface DayInputProps extends Omit<InputProps, 'type' | 'value' | 'onChange' | 'onBlur'> {
  value: DayKey;
  onChange: (day: DayKey) => void;
  today: DayKey;
}

/** A day that is never missing: without one it is today. */
export function DayInput({ value, onChange, today, ...input }: DayInputProps) {
  // On the way from 15/02 to 31/01 there is a 31/02, which the browser calls empty: it may stay while it is typed.
  const [isEmpty, setEmpty] = useState(false);
  return (
    <Input
      {...input}
      type="date"
      value={isEmpty ? '' : value}
      onBlur={() => setEmpty(false)}
      onChange={({ target }) => {
        setEmpty(target.value === '');
        onChange(target.value || today);
      }}
    />
  );
}

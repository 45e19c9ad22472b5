import type { DayKey } from '@torvi/contracts';
import { Input, type InputProps } from '@torvi/ui';
import { useLayoutEffect, useRef, useState } from 'react';

interface DayInputProps
  extends Omit<InputProps, 'type' | 'value' | 'onChange' | 'onBlur' | 'onKeyDown' | 'ref'> {
  /** '' while there is none. */
  value: DayKey;
  onChange: (day: DayKey) => void;
  /** For a day that is never missing: without one it is today. */
  today?: DayKey | undefined;
}

export function DayInput({ value, onChange, today = '', ...input }: DayInputProps) {
  const field = useRef<HTMLInputElement>(null);
  // On the way from 15/02 to 31/01 there is a 31/02, which the browser calls empty: it may stay while it is typed.
  const [isEmpty, setEmpty] = useState(false);

  // React's `value` would write the attribute too, at which Firefox wipes a day that is half typed.
  useLayoutEffect(() => {
    if (field.current && !isEmpty && field.current.value !== value) field.current.value = value;
  });

  /** "22/12/26" is the year 26 for the browser. */
  function finish() {
    setEmpty(false);
    if (value.startsWith('00')) onChange(value.replace('00', '20'));
  }

  return (
    <Input
      {...input}
      ref={field}
      type="date"
      onBlur={finish}
      onKeyDown={({ key }) => key === 'Enter' && finish()}
      onChange={({ target }) => {
        setEmpty(target.value === '');
        onChange(target.value || today);
      }}
    />
  );
}

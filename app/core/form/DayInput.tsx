import type { DayKey } from '@torvi/contracts';
import { Input, type InputProps } from '@torvi/ui';
import { useState } from 'react';

interface DayInputProps
  extends Omit<InputProps, 'type' | 'value' | 'onChange' | 'onBlur' | 'onKeyDown'> {
  /** '' while there is none. */
  value: DayKey;
  onChange: (day: DayKey) => void;
  /** For a day that is never missing: without one it is today. */
  today?: DayKey | undefined;
}

export function DayInput({ value, onChange, today = '', ...input }: DayInputProps) {
  // On the way from 15/02 to 31/01 there is a 31/02, which the browser calls empty: it may stay while it is typed.
  const [isEmpty, setEmpty] = useState(false);

  /** "22/12/26" is the year 26 for the browser. */
  function finish() {
    setEmpty(false);
    if (value.startsWith('00')) onChange(value.replace('00', '20'));
  }

  return (
    <Input
      {...input}
      type="date"
      value={isEmpty ? '' : value}
      onBlur={finish}
      onKeyDown={({ key }) => key === 'Enter' && finish()}
      onChange={({ target }) => {
        setEmpty(target.value === '');
        onChange(target.value || today);
      }}
    />
  );
}

import type { DayKey } from '@torvi/contracts';
import { Input, type InputProps } from '@torvi/ui';
import { type ChangeEvent, type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';

interface DayInputProps
  extends Omit<InputProps, 'type' | 'value' | 'onChange' | 'onBlur' | 'onKeyDown' | 'ref'> {
  /** '': no day. */
  value: DayKey;
  onChange: (day: DayKey) => void;
  /** Today's date, for fields that always need a day: an emptied field counts as today. Absent: it may stay empty. */
  today?: DayKey | undefined;
}

/** Date field that lets the user type a day digit by digit. */
export function DayInput({ value, onChange, today = '', ...inputProps }: DayInputProps) {
  const inputRef = useRef<HTMLInputElement>(null);
  // Browsers report '' for a day that doesn't exist, such as 31/02 while the user changes 15/02 to 31/01.
  const [isIncomplete, setIncomplete] = useState(false);

  // Not set by React's `value`, which writes the attribute too: Firefox then clears a day that is half typed.
  useLayoutEffect(() => {
    const input = inputRef.current;
    if (!input || isIncomplete) return;
    if (input.value !== value) input.value = value;
  });

  function handleChange({ target }: ChangeEvent<HTMLInputElement>) {
    setIncomplete(target.value === '');
    onChange(target.value || today);
  }

  /** Shows the value of the form again, and turns a year of two digits, such as 0026, into 2026. */
  function finishTyping() {
    setIncomplete(false);
    const hasShortYear = value.startsWith('00');
    if (hasShortYear) onChange(value.replace('00', '20'));
  }

  function handleKeyDown({ key }: KeyboardEvent) {
    if (key === 'Enter') finishTyping();
  }

  return (
    <Input
      {...inputProps}
      ref={inputRef}
      type="date"
      onChange={handleChange}
      onBlur={finishTyping}
      onKeyDown={handleKeyDown}
    />
  );
}

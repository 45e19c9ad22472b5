import type { DayKey } from '@torvi/contracts';
import { Input, type InputProps } from '@torvi/ui';
import { type ChangeEvent, type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';

interface DayInputProps
  extends Omit<InputProps, 'type' | 'value' | 'onChange' | 'onBlur' | 'onKeyDown' | 'ref'> {
  /** Day in the field. '': none. */
  value: DayKey;
  onChange: (day: DayKey) => void;
  /**
   * Today's date, for fields that always need a day: clearing the field then chooses today. Absent: the field may be
   * empty.
   */
  today?: DayKey | undefined;
}

/** Shows a date field in which the user can type a day digit by digit. */
export function DayInput({ value, onChange, today = '', ...inputProps }: DayInputProps) {
  const inputRef = useRef<HTMLInputElement>(null);
  // True while the typed day doesn't exist, such as 31/02. Users who change 15/02 to 31/01 type that day for a moment.
  // Browsers then report ''.
  const [isIncomplete, setIncomplete] = useState(false);

  // React's `value` prop isn't used, because it also writes the attribute: Firefox then clears a half-typed date.
  useLayoutEffect(() => {
    const input = inputRef.current;
    if (!input || isIncomplete) return;
    if (input.value !== value) input.value = value;
  });

  function handleChange({ target }: ChangeEvent<HTMLInputElement>) {
    setIncomplete(target.value === '');
    onChange(target.value || today);
  }

  /**
   * Replaces an incomplete date with the form's value. Also turns a year typed with two digits, which browsers report
   * as 0026, into 2026.
   */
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

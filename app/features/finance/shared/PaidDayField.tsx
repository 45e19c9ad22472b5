import type { DayKey } from '@torvi/contracts';
import { Field, Input } from '@torvi/ui';
import { useState } from 'react';

interface PaidDayFieldProps {
  label: string;
  value: DayKey;
  onChange: (day: DayKey) => void;
  today: DayKey;
}

/** The day on which money came or went, which is never still to come. Without a day it is today. */
export function PaidDayField({ label, value, onChange, today }: PaidDayFieldProps) {
  // On the way from 15/02 to 31/01 there is a 31/02, which the browser calls empty: it may stay while it is typed.
  const [isEmpty, setEmpty] = useState(false);
  return (
    <Field label={label} error={value > today && 'A data não pode ser no futuro'}>
      {(control) => (
        <Input
          {...control}
          type="date"
          max={today}
          value={isEmpty ? '' : value}
          onBlur={() => setEmpty(false)}
          onChange={({ target }) => {
            setEmpty(target.value === '');
            onChange(target.value || today);
          }}
        />
      )}
    </Field>
  );
}

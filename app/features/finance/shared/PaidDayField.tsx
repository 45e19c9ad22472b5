import type { DayKey } from '@torvi/contracts';
import { Field, Input } from '@torvi/ui';

interface PaidDayFieldProps {
  label: string;
  value: DayKey;
  onChange: (day: DayKey) => void;
  today: DayKey;
}

/** The day on which money came or went, which is never still to come. */
export function PaidDayField({ label, value, onChange, today }: PaidDayFieldProps) {
  return (
    <Field label={label} error={value > today && 'A data não pode ser no futuro'}>
      {(control) => (
        <Input
          {...control}
          type="date"
          max={today}
          value={value}
          onChange={({ target }) => onChange(target.value || today)}
        />
      )}
    </Field>
  );
}

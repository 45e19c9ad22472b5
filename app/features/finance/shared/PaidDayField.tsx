import type { DayKey } from '@torvi/contracts';
import { Field } from '@torvi/ui';
import { DayInput } from '#core/form/DayInput.tsx';

interface PaidDayFieldProps {
  label: string;
  value: DayKey;
  onChange: (day: DayKey) => void;
  today: DayKey;
}

/** Field for the date of a payment. Future dates show an error. */
export function PaidDayField({ label, value, ...day }: PaidDayFieldProps) {
  return (
    <Field label={label} error={value > day.today && 'A data não pode ser no futuro'}>
      {(control) => <DayInput {...control} {...day} max={day.today} value={value} />}
    </Field>
  );
}

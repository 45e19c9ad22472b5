/*
 * Wraps a select so that callers pass and receive minutes as numbers, although option values are
 * strings in the browser. An entry in `labels` takes precedence over the text from
 * `formatMinutes`.
 */
import { Select, type SelectProps } from '@torvi/ui';
import { formatMinutes } from './accountTexts.ts';

interface MinutesSelectProps extends Omit<SelectProps, 'value' | 'onChange' | 'children'> {
  /** Selected duration in minutes. If it isn't among `choices`, it is added to the options. */
  value: number;
  onChange: (minutes: number) => void;
  choices: readonly number[];
  labels?: Readonly<Record<number, string>>;
}

export function MinutesSelect({
  value,
  onChange,
  choices,
  labels = {},
  ...control
}: MinutesSelectProps) {
  // Added at the end, not in numeric order: 45 would follow 10,080.
  const offered = choices.includes(value) ? choices : [...choices, value];
  return (
    <Select {...control} value={value} onChange={({ target }) => onChange(Number(target.value))}>
      {offered.map((minutes) => (
        <option key={minutes} value={minutes}>
          {labels[minutes] ?? formatMinutes(minutes)}
        </option>
      ))}
    </Select>
  );
}

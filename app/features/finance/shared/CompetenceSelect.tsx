import { capitalize, formatMonthYear, type MonthKey, shiftMonth } from '@torvi/contracts';
import { Select, type SelectProps } from '@torvi/ui';

interface CompetenceSelectProps extends Omit<SelectProps, 'value' | 'onChange' | 'children'> {
  /** Empty where the usual month holds. */
  value: MonthKey;
  onChange: (month: MonthKey) => void;
  /** The usual month, whose neighbours are offered. */
  usual: MonthKey;
  /** What the usual month is: "Mês do vencimento". */
  usualLabel: string;
}

const [ahead, back] = [3, 12];

/** The month in whose result something counts. */
export function CompetenceSelect({
  value,
  onChange,
  usual,
  usualLabel,
  ...rest
}: CompetenceSelectProps) {
  const near = Array.from({ length: ahead + 1 + back }, (_, at) => shiftMonth(usual, ahead - at));
  const months = value && !near.includes(value) ? [value, ...near] : near;
  return (
    <Select {...rest} value={value} onChange={({ target }) => onChange(target.value)}>
      <option value="">{usualLabel}</option>
      {months.map((month) => (
        <option key={month} value={month}>
          {capitalize(formatMonthYear(month))}
        </option>
      ))}
    </Select>
  );
}

import { capitalize, formatMonthYear, type MonthKey, shiftMonth } from '@torvi/contracts';
import { Select, type SelectProps } from '@torvi/ui';

interface CompetenceSelectProps extends Omit<SelectProps, 'value' | 'onChange' | 'children'> {
  /** Selected month. Empty: the month in `usual` applies. */
  value: MonthKey;
  onChange: (month: MonthKey) => void;
  /** Month that applies if none is selected. The options are the months around it. */
  usual: MonthKey;
  /** Text of the option for the usual month: "Mês do vencimento". */
  usualLabel: string;
}

const [ahead, back] = [3, 12];

/** Selects the month in which an entry counts in the income statement. */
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

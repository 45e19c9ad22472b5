import type { DayKey } from '@torvi/contracts';
import { cx, Field } from '@torvi/ui';
import type { ReactNode } from 'react';
import { DayInput } from '../form/DayInput.tsx';

/** First and last day of a range. '': the day is missing. */
interface DayRange {
  from: DayKey;
  to: DayKey;
}

interface DayRangeFieldsProps extends DayRange {
  /** Called with the day that has changed. '': the user has cleared the day. */
  onChange: (change: Partial<DayRange>) => void;
  maxFrom?: DayKey | undefined;
  maxTo?: DayKey | undefined;
  error?: ReactNode;
  className?: string | undefined;
}

/** Shows two date fields for a range of days, both included. */
export function DayRangeFields({
  from,
  to,
  onChange,
  maxFrom,
  maxTo,
  error,
  className,
}: DayRangeFieldsProps) {
  return (
    <div className={cx('grid grid-cols-2 gap-3', className)}>
      <Field label="De">
        {(control) => (
          <DayInput
            {...control}
            max={maxFrom || undefined}
            value={from}
            onChange={(day) => onChange({ from: day })}
          />
        )}
      </Field>
      <Field label="Até" error={error}>
        {(control) => (
          <DayInput
            {...control}
            min={from || undefined}
            max={maxTo}
            value={to}
            onChange={(day) => onChange({ to: day })}
          />
        )}
      </Field>
    </div>
  );
}

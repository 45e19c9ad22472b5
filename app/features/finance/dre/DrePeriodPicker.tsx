import { type DayKey, monthOf } from '@torvi/contracts';
import { Button, SegmentedControl } from '@torvi/ui';
import { useState } from 'react';
import { DayRangeFields } from '#core/period/DayRangeFields.tsx';
import { MonthPicker } from '../shared/MonthPicker.tsx';
import { type DayRange, type DrePeriod, isRange, monthOfPeriod } from './drePeriod.ts';

interface DrePeriodPickerProps {
  period: DrePeriod;
  today: DayKey;
  onChange: (period: DrePeriod) => void;
}

const kinds = [
  { value: 'month', label: 'Mês' },
  { value: 'days', label: 'Datas' },
] as const;

/** Selects a month, or a range of days up to today. */
export function DrePeriodPicker({ period, today, onChange }: DrePeriodPickerProps) {
  const month = monthOfPeriod(period);
  return (
    <div className="flex flex-wrap items-end gap-3 max-sm:w-full">
      <SegmentedControl
        aria-label="Tipo de período"
        value={isRange(period) ? 'days' : 'month'}
        options={kinds}
        onChange={(kind) => {
          if (kind === 'month') onChange({ month });
          // A click on the option that is already selected is ignored, since it would reset the chosen days.
          else if (!isRange(period)) onChange({ from: `${month}-01`, to: today });
        }}
      />
      {isRange(period) ? (
        <DayRangePicker period={period} today={today} onChange={onChange} />
      ) : (
        <MonthPicker
          value={month}
          max={monthOf(today)}
          onChange={(next) => onChange({ month: next })}
          className="max-sm:grow"
        />
      )}
    </div>
  );
}

interface DayRangePickerProps extends DrePeriodPickerProps {
  period: DayRange;
}

/**
 * Selects first and last day. The report loads only after a click on the button, which is disabled while the range is
 * invalid.
 */
function DayRangePicker({ period, today, onChange }: DayRangePickerProps) {
  const [days, setDays] = useState(period);
  const { from, to } = days;
  return (
    <>
      <DayRangeFields
        {...days}
        maxFrom={today}
        onChange={(change) => setDays({ ...days, ...change })}
        className="max-sm:grow"
      />
      <Button
        variant="outline"
        className="max-sm:grow"
        disabled={from === '' || to === '' || from > to}
        onClick={() => onChange(days)}
      >
        Aplicar
      </Button>
    </>
  );
}

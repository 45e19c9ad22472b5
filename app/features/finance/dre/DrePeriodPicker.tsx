import { type DayKey, monthOf } from '@torvi/contracts';
import { Button, Field, Input, SegmentedControl } from '@torvi/ui';
import { useState } from 'react';
import { MonthPicker } from '../shared/MonthPicker.tsx';
import { type DrePeriod, isRange, monthOfPeriod } from './drePeriod.ts';

interface DrePeriodPickerProps {
  period: DrePeriod;
  today: DayKey;
  onChange: (period: DrePeriod) => void;
}

const kinds = [
  { value: 'month', label: 'Mês' },
  { value: 'days', label: 'Datas' },
] as const;

/** A month, or any days up to today. Its dates begin anew with each of the two. */
export function DrePeriodPicker({ period, today, onChange }: DrePeriodPickerProps) {
  const month = monthOfPeriod(period);
  const [from, setFrom] = useState(isRange(period) ? period.from : `${month}-01`);
  const [to, setTo] = useState(isRange(period) ? period.to : today);
  const isReady = from !== '' && to !== '' && from <= to;

  return (
    <div className="flex flex-wrap items-end gap-3 max-sm:w-full">
      <SegmentedControl
        aria-label="Tipo de período"
        value={isRange(period) ? 'days' : 'month'}
        options={kinds}
        onChange={(kind) => {
          const firstDay = `${month}-01`;
          onChange(
            kind === 'month'
              ? { month }
              : { from: firstDay, to: today < firstDay ? firstDay : today },
          );
        }}
      />
      {isRange(period) ? (
        <>
          <Field label="De" className="max-sm:grow">
            {(field) => (
              <Input
                {...field}
                type="date"
                max={today}
                value={from}
                onChange={(event) => setFrom(event.target.value)}
              />
            )}
          </Field>
          <Field label="Até" className="max-sm:grow">
            {(field) => (
              <Input
                {...field}
                type="date"
                min={from}
                value={to}
                onChange={(event) => setTo(event.target.value)}
              />
            )}
          </Field>
          <Button variant="outline" disabled={!isReady} onClick={() => onChange({ from, to })}>
            Aplicar
          </Button>
        </>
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

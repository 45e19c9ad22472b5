import {
  type DayKey,
  faultOfPeriod,
  isDayKey,
  type PeriodBounds,
  todayInZone,
} from '@torvi/contracts';
import { Button, Fault } from '@torvi/ui';
import { useState } from 'react';
import Check from '~icons/ph/check-bold';
import { DayRangeFields } from './DayRangeFields.tsx';

interface CustomPeriodProps {
  /** Whether the current period is a custom one. */
  isCurrent: boolean;
  bounds: PeriodBounds;
  tz: string;
  onApply: (from: DayKey, to: DayKey) => void;
}

export function CustomPeriod({ isCurrent, bounds, tz, onApply }: CustomPeriodProps) {
  const [{ from, to }, setDays] = useState({ from: bounds.from, to: bounds.lastDay });

  const today = todayInZone(tz);
  // The date field's `max` doesn't keep users from typing a day in the future. The period then ends today.
  const isBeyondToday = to > today;
  const lastDay = isBeyondToday ? today : to;
  const isComplete = isDayKey(from) && isDayKey(to);
  const refusal = isComplete && faultOfPeriod(from, lastDay);

  return (
    <section className="mt-3 grid gap-3 border-t border-line pt-4">
      <h3 className="flex items-center gap-2 font-semibold">
        {isCurrent && (
          <Check role="img" aria-label="selecionado" className="size-4 text-primary-strong" />
        )}
        Personalizado
      </h3>
      <DayRangeFields
        from={from}
        to={to}
        maxFrom={today}
        maxTo={today}
        onChange={(change) => setDays({ from, to, ...change })}
      />
      <Fault>{refusal}</Fault>
      <Button
        block
        disabled={!isComplete || refusal !== undefined}
        onClick={() => onApply(from, lastDay)}
      >
        Aplicar período
      </Button>
    </section>
  );
}

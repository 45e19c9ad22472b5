import {
  type DayKey,
  daysBetween,
  isDayKey,
  type PeriodBounds,
  todayInZone,
} from '@torvi/contracts';
import { Button, Field, Input } from '@torvi/ui';
import { useState } from 'react';
import Check from '~icons/ph/check-bold';

/** Five years, the longest of them counted. */
const mostDays = 5 * 366;

interface CustomPeriodProps {
  /** The chosen period is a custom one. */
  isCurrent: boolean;
  bounds: PeriodBounds;
  tz: string;
  onApply: (from: DayKey, to: DayKey) => void;
}

export function CustomPeriod({ isCurrent, bounds, tz, onApply }: CustomPeriodProps) {
  const [from, setFrom] = useState(bounds.from);
  const [to, setTo] = useState(bounds.lastDay);

  const today = todayInZone(tz);
  // A later day can still be typed. Nothing has happened there yet, so the period ends today.
  const isBeyondToday = to > today;
  const lastDay = isBeyondToday ? today : to;
  const isComplete = isDayKey(from) && isDayKey(to);
  const refusal = isComplete && refusalOf(from, lastDay);

  return (
    <section className="mt-3 grid gap-3 border-t border-line pt-4">
      <h3 className="flex items-center gap-2 font-semibold">
        {isCurrent && (
          <Check role="img" aria-label="selecionado" className="size-4 text-primary-strong" />
        )}
        Personalizado
      </h3>
      <div className="grid grid-cols-2 gap-3">
        <Field label="De">
          {(control) => (
            <Input
              {...control}
              type="date"
              max={today}
              value={from}
              onChange={(event) => setFrom(event.target.value)}
            />
          )}
        </Field>
        <Field label="Até">
          {(control) => (
            <Input
              {...control}
              type="date"
              min={from}
              max={today}
              value={to}
              onChange={(event) => setTo(event.target.value)}
            />
          )}
        </Field>
      </div>
      {refusal && (
        <p role="alert" className="text-caption font-medium text-danger">
          {refusal}
        </p>
      )}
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

function refusalOf(from: DayKey, lastDay: DayKey): string | undefined {
  if (from > lastDay) return 'A data inicial deve ser antes da final';
  if (daysBetween(from, lastDay) >= mostDays) return 'Escolha no máximo 5 anos';
  return undefined;
}

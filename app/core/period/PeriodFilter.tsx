import {
  PERIOD_LABELS,
  PERIOD_PRESETS,
  type PeriodPreset,
  type PeriodValue,
  periodBounds,
  periodRangeLabel,
  periodToQuery,
} from '@torvi/contracts';
import { cx, Sheet } from '@torvi/ui';
import { useRef, useState } from 'react';
import CalendarBlank from '~icons/ph/calendar-blank';
import CaretDown from '~icons/ph/caret-down-bold';
import { CustomPeriod } from './CustomPeriod.tsx';
import { PresetList } from './PresetList.tsx';

interface PeriodFilterProps {
  value: PeriodValue;
  onChange: (value: PeriodValue) => void;
  /** Time zone of the store, which determines the current day. */
  tz: string;
  presets?: readonly PeriodPreset[] | undefined;
  className?: string | undefined;
}

export function PeriodFilter({
  value,
  onChange,
  tz,
  presets = PERIOD_PRESETS,
  className,
}: PeriodFilterProps) {
  const [isOpen, setOpen] = useState(false);
  const firstChoice = useRef<HTMLButtonElement>(null);
  const bounds = periodBounds(value, tz);
  // Preset that takes effect. A custom period without a first day counts as the last 30 days.
  const preset = periodToQuery(value).period;

  function choose(next: PeriodValue) {
    onChange(next);
    setOpen(false);
  }

  return (
    <>
      <button
        type="button"
        aria-haspopup="dialog"
        onClick={() => setOpen(true)}
        className={cx(
          'inline-flex h-11 max-w-full items-center gap-2 rounded-lg bg-surface px-3.5 text-label inset-ring inset-ring-line-strong transition-colors duration-fast hover:bg-surface-2',
          className,
        )}
      >
        <CalendarBlank aria-hidden="true" className="size-5 shrink-0 text-ink-3" />
        <span className="shrink-0 font-semibold">{PERIOD_LABELS[preset]}</span>{' '}
        <span className="cut text-ink-3 tabular-nums">{periodRangeLabel(bounds)}</span>
        <CaretDown aria-hidden="true" className="ml-auto size-4 shrink-0 text-ink-3" />
      </button>
      <Sheet
        open={isOpen}
        onOpenChange={setOpen}
        title="Período"
        size="sm"
        initialFocus={firstChoice}
      >
        <PresetList
          ref={firstChoice}
          presets={presets.filter((key) => key !== 'custom')}
          current={preset}
          tz={tz}
          onChoose={(key) => choose({ preset: key })}
        />
        <CustomPeriod
          // Resets the date fields whenever another period is chosen.
          key={[preset, bounds.from, bounds.lastDay].join()}
          isCurrent={preset === 'custom'}
          bounds={bounds}
          tz={tz}
          onApply={(from, to) => choose({ preset: 'custom', from, to })}
        />
      </Sheet>
    </>
  );
}

import type { DayKey } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useToday } from '#core/session/useToday.ts';
import { financeDayLabel } from './entryTexts.ts';

interface DayGroupProps {
  day: DayKey;
  /** Text at the right of the heading, above the amounts, such as the day's balance. */
  aside?: ReactNode;
  headClassName?: string;
  /** Rows of the day, each an `li`. */
  children: ReactNode;
}

export function DayGroup({ day, aside, headClassName, children }: DayGroupProps) {
  const label = financeDayLabel(day, useToday());
  return (
    <section aria-label={label}>
      <div
        className={cx(
          'flex h-8 items-center justify-between border-y border-line bg-bg px-4 text-caption lg:px-5',
          headClassName,
        )}
      >
        <h2 className="font-semibold">{label}</h2>
        <span className="font-medium text-ink-3 tabular-nums">{aside}</span>
      </div>
      <ul className="divide-y divide-line">{children}</ul>
    </section>
  );
}

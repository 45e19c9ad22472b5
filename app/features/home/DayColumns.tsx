/*
 * Draws a bar chart in plain HTML, in which each bar is a button with a tooltip. Heights are
 * percentages of the best day. The last focused day is kept as state and decides which single
 * button the Tab key reaches, so the chart is one stop in the tab order and the arrow keys move
 * within it.
 */
import { countLabel, type DayKey } from '@torvi/contracts';
import { cx, moveWithArrows, Tooltip, tabStop } from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';

export interface DayColumn {
  key: DayKey;
  label: string;
  title: string;
  revenueCents: number;
  salesCount: number;
}

interface DayColumnsProps {
  columns: readonly DayColumn[];
  today: DayKey;
}

/**
 * Shows one column per day, as high as its revenue. Hovering or moving the focus with the arrow keys shows a day's
 * figures.
 */
export function DayColumns({ columns, today }: DayColumnsProps) {
  const money = useMoney();
  // Starts at today and follows the focus, so that tabbing back into the chart returns to the day
  // that was looked at last.
  const [asked, setAsked] = useState(today);
  const reachable = tabStop(
    columns.map(({ key }) => ({ value: key })),
    asked,
  );
  // The extra 1 keeps the divisor above zero when no day has revenue, and gives a result for an
  // empty list. With a best day of 20000 cents, a day of 5000 is 25% high. Negative revenue counts
  // as zero height below.
  const highest = Math.max(...columns.map(({ revenueCents }) => revenueCents), 1);
  // In a month, only every seventh column has a label, because labels are wider than the columns.
  const isMonth = columns.length > 10;
  const step = isMonth ? 7 : 1;
  return (
    <ol
      onKeyDown={moveWithArrows}
      className="flex h-full min-h-52 items-stretch gap-[1.5%] sm:gap-[2%]"
    >
      {columns.map(({ key, label, title, revenueCents, salesCount }, index) => {
        const isToday = key === today;
        // Counts from the end, so that the last column has a label in any case. With 30 columns
        // and a step of 7, the labels are at the indexes 29, 22, 15, 8 and 1.
        const isNamed = (columns.length - 1 - index) % step === 0;
        const figures = `${money(revenueCents)} · ${countLabel(salesCount, 'venda', 'vendas')}`;
        return (
          <li key={key} className="flex min-w-0 flex-1 flex-col">
            <Tooltip content={`${title}: ${figures}`}>
              <button
                type="button"
                aria-label={`${title}: ${figures}`}
                tabIndex={key === reachable ? 0 : -1}
                onFocus={() => setAsked(key)}
                className="group flex grow cursor-default items-end justify-center rounded-md"
              >
                <span
                  style={{ height: `${(Math.max(revenueCents, 0) / highest) * 100}%` }}
                  className={cx(
                    'block min-h-0.5 w-full max-w-18 origin-bottom rounded-t-md transition-[height] duration-500 motion-safe:starting:h-0',
                    isToday
                      ? 'bg-chart-1'
                      : 'bg-primary-soft-2 group-hover:bg-chart-2 group-focus-visible:bg-chart-2',
                  )}
                />
              </button>
            </Tooltip>
            <span
              aria-hidden="true"
              className={cx(
                'flex h-6 pt-1.5 text-caption whitespace-nowrap',
                isToday ? 'font-semibold text-ink' : 'text-ink-3',
                isToday && isMonth ? 'justify-end' : 'justify-center',
              )}
            >
              {isNamed && label}
            </span>
          </li>
        );
      })}
    </ol>
  );
}

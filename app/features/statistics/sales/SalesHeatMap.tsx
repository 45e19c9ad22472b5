/*
 * Draws a grid of weekdays by hours in which a stronger step of the colour scale marks a higher
 * value of the chosen metric. Cells with a value are buttons and the others are plain spans, so
 * pointer and keyboard reach just the cells that have something to tell. Pointer and focus events
 * both set `shown`, which places the tooltip and decides which button Tab reaches. The arrow keys
 * work on the DOM: they find the next button by its data attributes and focus it, and the focus
 * event then updates `shown`.
 */
import { countLabel, formatInteger, WEEKDAY_LONG, WEEKDAY_SHORT } from '@torvi/contracts';
import { Fragment, type KeyboardEvent, useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { ChartTooltip } from '../shared/ChartTooltip.tsx';
import { chartEmptyColor, heatScaleColors, heatStep } from '../shared/chartColors.ts';
import { hourRange } from './buckets.ts';
import { type HeatCell, type HeatMetric, heatmapHours, heatValue, weekdays } from './peakHours.ts';

interface SalesHeatMapProps {
  cells: readonly HeatCell[];
  metric: HeatMetric;
}

/**
 * The cell that the tooltip describes, with the point to which the tooltip is attached.
 */
interface Shown {
  cell: HeatCell;
  /** Centre of the cell's top edge, in pixels from the top left corner of the map. */
  x: number;
  y: number;
}

export function SalesHeatMap({ cells, metric }: SalesHeatMapProps) {
  const money = useMoney();
  const [shown, setShown] = useState<Shown>();
  const hours = heatmapHours(cells);
  // Scales the colours to the strongest cell of this map, so they compare cells with each other,
  // not with other periods. The 0 keeps an empty list from giving -Infinity.
  const highest = Math.max(0, ...cells.map((cell) => heatValue(cell, metric)));
  // The report's cells are looked up by weekday and hour, so they may come in any order and leave
  // out hours. If two had the same key, the last would win.
  const byKey = new Map(cells.map((cell) => [keyOf(cell), cell]));
  const busy = cells.filter((cell) => heatValue(cell, metric) > 0);
  // Tab reaches only one cell. The arrow keys move to the others.
  const stop =
    shown?.cell ?? weekdays.flatMap((day) => busy.filter((cell) => cell.weekday === day))[0];

  function show(cell: HeatCell, button: HTMLElement) {
    // Offsets are measured from the nearest positioned ancestor, which is the map's outer element
    // because of its `relative` class. Without that class the tooltip would be misplaced. A button
    // at 100 px that is 30 px wide gives x = 115.
    const x = button.offsetLeft + button.offsetWidth / 2;
    setShown({ cell, x, y: button.offsetTop });
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms.
    <div
      role="group"
      aria-label="Mapa de calor de vendas por dia da semana e hora"
      className="relative"
      onPointerLeave={() => setShown(undefined)}
      onKeyDown={moveWithArrows}
    >
      <div
        className="grid gap-0.75 sm:gap-1"
        style={{ gridTemplateColumns: `2rem repeat(${hours.length}, minmax(0, 1fr))` }}
      >
        {weekdays.map((weekday) => (
          <Fragment key={weekday}>
            <span aria-hidden="true" className="self-center text-caption text-ink-2">
              {WEEKDAY_SHORT[weekday]}
            </span>
            {hours.map((hour) => {
              const cell = byKey.get(keyOf({ weekday, hour }));
              const value = cell ? heatValue(cell, metric) : 0;
              // A blank cell has no data attributes, so the arrow keys pass over it. This check
              // also means that `highest` is above 0 wherever a colour step is computed.
              if (!cell || value <= 0) {
                return (
                  <span
                    key={hour}
                    className="h-7 rounded-[4px] sm:h-8 sm:rounded-sm"
                    style={{ background: chartEmptyColor }}
                  />
                );
              }
              return (
                <button
                  key={hour}
                  type="button"
                  data-weekday={weekday}
                  data-hour={hour}
                  tabIndex={cell === stop ? 0 : -1}
                  aria-label={`${WEEKDAY_LONG[weekday]}, ${hour}h: ${countLabel(cell.salesCount, 'venda', 'vendas')}, ${money(cell.revenueCents)}`}
                  style={{ background: heatScaleColors[heatStep(value, highest)] }}
                  className="h-7 cursor-default rounded-[4px] sm:h-8 sm:rounded-sm"
                  onPointerEnter={(event) => show(cell, event.currentTarget)}
                  onFocus={(event) => show(cell, event.currentTarget)}
                  onBlur={() => setShown(undefined)}
                />
              );
            })}
          </Fragment>
        ))}
        <span />
        {hours.map((hour) => (
          <span
            key={hour}
            aria-hidden="true"
            className="flex justify-center text-caption text-ink-3 tabular-nums"
          >
            {hour % 3 === 0 && `${hour}h`}
          </span>
        ))}
      </div>
      <p
        aria-hidden="true"
        className="mt-3 flex flex-wrap items-center justify-between gap-2 text-caption text-ink-3"
      >
        <span className="flex items-center gap-1.5">
          <Step color={chartEmptyColor} /> Sem vendas
        </span>
        <span className="flex items-center gap-1">
          Menos
          {heatScaleColors.map((color) => (
            <Step key={color} color={color} />
          ))}
          Mais
        </span>
      </p>
      {shown && (
        <ChartTooltip
          title={`${WEEKDAY_LONG[shown.cell.weekday]}, ${hourRange(shown.cell.hour)}`}
          rows={[
            {
              value: formatInteger(shown.cell.salesCount),
              label: shown.cell.salesCount === 1 ? 'venda' : 'vendas',
            },
            { value: money(shown.cell.revenueCents), label: 'faturados' },
          ]}
          style={{ left: `clamp(5rem, ${shown.x}px, 100% - 5rem)`, top: shown.y - 6 }}
          className="-translate-x-1/2 -translate-y-full"
        />
      )}
    </div>
  );
}

/**
 * Used both to fill and to read the map of cells, so the two can't drift apart: Friday at 14h is
 * "5-14".
 */
const keyOf = ({ weekday, hour }: Pick<HeatCell, 'weekday' | 'hour'>) => `${weekday}-${hour}`;

function Step({ color }: { color: string }) {
  return <span className="size-3.5 rounded-[4px]" style={{ background: color }} />;
}

/** Moves the focus to the next cell with sales, in the direction of the pressed arrow key. */
function moveWithArrows(event: KeyboardEvent<HTMLElement>) {
  // Row and column offsets for each arrow key. Other keys give undefined and keep their normal
  // effect, because the function returns before `preventDefault`.
  const step = { ArrowLeft: [0, -1], ArrowRight: [0, 1], ArrowUp: [-1, 0], ArrowDown: [1, 0] }[
    event.key
  ];
  const from = document.activeElement;
  if (!step || !(from instanceof HTMLElement)) return;
  // Data attributes are read back as strings, so the weekday is compared as a string below and the
  // hour is converted to a number.
  const { weekday: startDay, hour: startHour } = from.dataset;
  if (startHour === undefined) return;
  event.preventDefault();

  const [down = 0, right = 0] = step;
  let row = weekdays.findIndex((weekday) => String(weekday) === startDay);
  let hour = Number(startHour);
  // Moves before it looks, so the starting cell isn't found again. From 10h with no sales at 9h,
  // the left arrow checks 9, then lands on 8. If nothing is found, the loop ends past the edge and
  // the focus stays where it was: it doesn't wrap around.
  do {
    row += down;
    hour += right;
    const next = event.currentTarget.querySelector<HTMLElement>(
      `[data-weekday="${weekdays[row]}"][data-hour="${hour}"]`,
    );
    // Focusing also works on buttons with tabIndex -1. The old button's blur clears `shown` first,
    // then the new button's focus sets it, so the tooltip follows.
    if (next) return next.focus();
  } while (row >= 0 && row < weekdays.length && hour >= 0 && hour < 24);
}

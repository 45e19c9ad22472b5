import { formatCompact } from '@torvi/contracts';
import { chartTheme } from '@torvi/ui';
import { type PointerEvent, useState } from 'react';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { type AxisKind, axisScale, formatAxisMoney } from './axisScale.ts';
import { ChartTooltip, type TooltipContent, tooltipText } from './ChartTooltip.tsx';
import { columnPath, labelStep } from './columnShape.ts';
import { useSize } from './useSize.ts';

interface PlotColumn {
  key: string;
  label: string;
  /** Bars that begin at the zero line. Negative values point down. */
  bars: readonly { value: number; color: string }[];
  /** Returns the column's tooltip. Screen readers read out the same text. */
  tooltip: () => TooltipContent;
}

interface ColumnPlotProps {
  columns: readonly PlotColumn[];
  kind: AxisKind;
  'aria-label': string;
}

const top = 8;
const bottom = 26;

/** Draws columns above and below a zero line. Hovering, touching or the arrow keys show a column's tooltip. */
export function ColumnPlot({ columns, kind, 'aria-label': label }: ColumnPlotProps) {
  const [measure, { width, height }] = useSize();
  const [pointed, setPointed] = useState<number>();
  const isHidden = usePrivacyHidden() && kind === 'money';
  const left = isHidden ? 8 : kind === 'money' ? 66 : 36;

  const values = columns.flatMap(({ bars }) => bars.map(({ value }) => value));
  const { low, high, ticks } = axisScale(Math.min(...values), Math.max(...values), kind);
  const yOf = (value: number) => top + ((high - value) / (high - low)) * (height - top - bottom);
  const zeroY = yOf(0);

  const room = Math.max(0, width - left - 4) / Math.max(1, columns.length);
  const barWidth = Math.min(24, room * 0.78);
  const centerOf = (index: number) => left + room * (index + 0.5);
  const longest = Math.max(...columns.map((column) => column.label.length));
  const step = labelStep(columns.length, room, longest);
  const lastIndex = columns.length - 1;
  const active = pointed === undefined ? undefined : columns[pointed];

  const asked = columns[pointed ?? lastIndex];

  function follow(event: PointerEvent<HTMLElement>) {
    const x = event.clientX - event.currentTarget.getBoundingClientRect().left - left;
    setPointed(Math.min(lastIndex, Math.max(0, Math.floor(x / room))));
  }

  return (
    <figure
      ref={measure}
      aria-label={label}
      className="relative min-h-65 grow touch-pan-y rounded-md outline-focus has-focus-visible:outline-2 has-focus-visible:outline-offset-4"
      onPointerMove={follow}
      onPointerDown={follow}
      // After a touch, the browser reports at once that the pointer has left. The tooltip stays until the user touches
      // something else.
      onPointerLeave={({ pointerType }) => pointerType !== 'touch' && setPointed(undefined)}
    >
      {/* The label makes a click anywhere on the chart move the focus to the range input. */}
      <label className="absolute inset-0">
        {width > 0 && (
          <svg width={width} height={height} aria-hidden="true" className="absolute inset-0">
            {pointed !== undefined && (
              <rect
                x={centerOf(pointed) - room / 2}
                y={top}
                width={room}
                height={height - top - bottom}
                {...chartTheme.cursor}
              />
            )}
            {ticks.map((tick) => (
              <g key={tick}>
                <line
                  x1={left}
                  x2={width}
                  y1={yOf(tick)}
                  y2={yOf(tick)}
                  {...(tick === 0 ? chartTheme.cursorLine : chartTheme.grid)}
                />
                {!isHidden && (
                  <text y={yOf(tick) + 4} {...chartTheme.axis}>
                    {kind === 'money' ? formatAxisMoney(tick) : formatCompact(tick)}
                  </text>
                )}
              </g>
            ))}
            {/* All bars are in one group, so that the browser animates one layer instead of many. */}
            <g
              style={{ transformOrigin: `0 ${zeroY}px` }}
              className="motion-safe:transition-[scale] motion-safe:duration-500 motion-safe:starting:scale-y-0"
            >
              {columns.map(({ key, bars }, index) =>
                bars.map(
                  ({ value, color }) =>
                    value !== 0 && (
                      <path
                        key={key + color}
                        fill={color}
                        d={columnPath(centerOf(index) - barWidth / 2, barWidth, zeroY, yOf(value))}
                      />
                    ),
                ),
              )}
            </g>
            {columns.map(
              (column, index) =>
                (index === lastIndex || (index % step === 0 && lastIndex - index >= step)) && (
                  <text
                    key={column.key}
                    x={centerOf(index)}
                    y={height - 6}
                    textAnchor={index === lastIndex && index > 0 && room < 36 ? 'end' : 'middle'}
                    dx={index === lastIndex && index > 0 && room < 36 ? room / 2 : 0}
                    {...chartTheme.axis}
                  >
                    {column.label}
                  </text>
                ),
            )}
          </svg>
        )}
        <input
          type="range"
          aria-label="Coluna"
          min={0}
          max={lastIndex}
          value={pointed ?? lastIndex}
          aria-valuetext={asked && tooltipText(asked.tooltip())}
          onChange={(event) => setPointed(Number(event.target.value))}
          onFocus={() => setPointed(pointed ?? lastIndex)}
          onBlur={() => setPointed(undefined)}
          className="sr-only"
        />
      </label>
      {active && pointed !== undefined && (
        <ChartTooltip
          {...active.tooltip()}
          className="top-0"
          // The tooltip's width is unknown here. Shifting the tooltip by a percentage of that width keeps it within the
          // chart on both sides.
          style={{
            left: centerOf(pointed),
            translate: `${(-100 * centerOf(pointed)) / width}%`,
          }}
        />
      )}
    </figure>
  );
}

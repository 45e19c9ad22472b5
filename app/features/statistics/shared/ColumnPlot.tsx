import { formatCompact, sumOf } from '@torvi/contracts';
import { chartTheme, cx } from '@torvi/ui';
import { type MouseEvent, useRef, useState } from 'react';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { type AxisKind, axisScale, formatAxisMoney } from './axisScale.ts';
import { ChartTooltip, type TooltipContent, tooltipText } from './ChartTooltip.tsx';
import { useSize } from './useSize.ts';

interface PlotColumn {
  key: string;
  label: string;
  hasBoldLabel?: boolean;
  /** Bars that begin at the zero line. Negative values point down. */
  bars: readonly { value: number; color: string }[];
  /** Returns the column's tooltip. Screen readers read out the same text. */
  tooltip: () => TooltipContent;
}

interface ColumnPlotProps {
  columns: readonly PlotColumn[];
  kind: AxisKind;
  /** Whether the chart has a value axis. Without the axis, its columns are wider. */
  hasAxis?: boolean | undefined;
  'aria-label': string;
}

const top = 8;
const bottom = 26;

/**
 * Classes that show the tooltip and the band behind its column: while the mouse is over the chart, while the keyboard
 * focus is on the slider, and after a tap until the user taps elsewhere.
 */
const shownOnDemand =
  'hidden group-hover:block group-has-focus-visible:block pointer-coarse:group-focus-within:block';

/** Draws columns above and below a zero line. Hovering, tapping or the arrow keys show a column's tooltip. */
export function ColumnPlot({
  columns,
  kind,
  hasAxis = true,
  'aria-label': label,
}: ColumnPlotProps) {
  const [measure, { width, height }] = useSize();
  const slider = useRef<HTMLInputElement>(null);
  const [pointedKey, setPointedKey] = useState<string>();
  const isHidden = usePrivacyHidden() && kind === 'money';
  const axisWidth = isHidden ? 8 : kind === 'money' ? 66 : 36;
  const left = hasAxis ? axisWidth : 0;

  const values = columns.flatMap(({ bars }) => bars.map(({ value }) => value));
  const { low, high, ticks } = hasAxis
    ? axisScale(Math.min(...values), Math.max(...values), kind)
    : { low: Math.min(0, ...values), high: Math.max(1, ...values), ticks: [] };
  const yOf = (value: number) => top + ((high - value) / (high - low)) * (height - top - bottom);
  const zeroY = yOf(0);

  const room = Math.max(0, width - left - (hasAxis ? 4 : 0)) / Math.max(1, columns.length);
  // Without an axis, there is no zero line, so columns with the value 0 have a low bar.
  const bar = hasAxis
    ? { radius: 4, maxWidth: 24, minHeight: 0 }
    : { ...chartTheme.bar, minHeight: 2 };
  const barWidth = Math.min(bar.maxWidth, room * 0.78);
  const centerOf = (index: number) => left + room * (index + 0.5);
  // Estimated from the average length. With that of the longest label, "Hoje", small phones would skip weekdays.
  const labelWidth = (sumOf(columns, (column) => column.label.length) / columns.length) * 6.5;
  // Without an axis, a first label that is wider than its column is moved towards the second one.
  const labelGap = hasAxis || labelWidth < room ? 14 : 28;
  const step = Math.max(1, Math.ceil((labelWidth + labelGap) / room));
  const lastIndex = columns.length - 1;
  const pointedIndex = columns.findIndex(({ key }) => key === pointedKey);
  const shownIndex = pointedIndex < 0 ? lastIndex : pointedIndex;
  const tooltip = columns[shownIndex]?.tooltip();

  function follow(event: MouseEvent<HTMLElement>) {
    const x = event.clientX - event.currentTarget.getBoundingClientRect().left - left;
    const index = Math.min(lastIndex, Math.max(0, Math.floor(x / room)));
    setPointedKey(columns[index]?.key);
  }

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the slider takes the keys.
    <figure
      ref={measure}
      aria-label={label}
      className={cx(
        'group relative grow rounded-md outline-focus has-focus-visible:outline-2 has-focus-visible:outline-offset-4',
        hasAxis ? 'min-h-65' : 'min-h-52',
      )}
      // After a tap, browsers also send mouse events. After a swipe, they don't.
      onMouseMove={follow}
      // If the page scrolls until the chart is under a resting mouse, browsers send only this event.
      onMouseEnter={follow}
      onClick={() => slider.current?.focus({ preventScroll: true })}
    >
      {width > 0 && (
        <svg
          width={width}
          height={height}
          aria-hidden="true"
          className="absolute inset-0 overflow-visible"
        >
          {/* If each column has room for its label, the band includes the label. */}
          <rect
            x={centerOf(shownIndex) - room / 2}
            y={top}
            width={room}
            height={height - top - (hasAxis || labelWidth > room ? bottom : 0)}
            rx={bar.radius}
            className={shownOnDemand}
            {...chartTheme.cursor}
          />
          {ticks.map((tick) => (
            <g key={tick}>
              <line
                x1={left}
                x2={width}
                y1={yOf(tick)}
                y2={yOf(tick)}
                {...(tick === 0 ? chartTheme.cursorLine : chartTheme.grid)}
              />
              {hasAxis && !isHidden && (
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
              bars.map(({ value, color }) => {
                const endY = value < 0 ? yOf(value) : Math.min(yOf(value), zeroY - bar.minHeight);
                const x = centerOf(index) - barWidth / 2;
                const d = columnPath(x, barWidth, zeroY, endY, bar.radius);
                return <path key={key + color} fill={color} d={d} />;
              }),
            )}
          </g>
          {columns.map(
            (column, index) =>
              (index === lastIndex || (index % step === 0 && lastIndex - index >= step)) && (
                <text
                  key={column.key}
                  // Labels at the edges are moved inwards, so that they stay within the chart.
                  x={Math.min(width - labelWidth / 2, Math.max(labelWidth / 2, centerOf(index)))}
                  y={height - 6}
                  textAnchor="middle"
                  className={cx(column.hasBoldLabel && 'fill-ink font-semibold')}
                  {...chartTheme.axis}
                >
                  {column.label}
                </text>
              ),
          )}
        </svg>
      )}
      <input
        ref={slider}
        type="range"
        aria-label="Coluna"
        min={0}
        max={lastIndex}
        value={shownIndex}
        aria-valuetext={tooltip && tooltipText(tooltip)}
        onChange={(event) => setPointedKey(columns[Number(event.target.value)]?.key)}
        className="sr-only"
      />
      {tooltip && (
        <ChartTooltip
          {...tooltip}
          className={cx(hasAxis ? 'top-0' : '-top-4', shownOnDemand)}
          // The tooltip's width is unknown here. Shifting the tooltip by a percentage of that width keeps it within the
          // chart on both sides.
          style={{
            left: centerOf(shownIndex),
            translate: `${(-100 * centerOf(shownIndex)) / width}%`,
          }}
        />
      )}
    </figure>
  );
}

/** Returns the SVG path of a bar from the zero line to `endY`, with rounded corners at that end. */
function columnPath(x: number, width: number, zeroY: number, endY: number, maxRadius: number) {
  const radius = Math.min(maxRadius, Math.abs(endY - zeroY), width / 2);
  const shoulder = endY + Math.sign(zeroY - endY) * radius;
  const right = x + width;
  return `M${x},${zeroY}V${shoulder}Q${x},${endY} ${x + radius},${endY}H${right - radius}Q${right},${endY} ${right},${shoulder}V${zeroY}Z`;
}

/*
 * Draws a ring from stroked circles, one per slice, with the caller's content in its middle and a
 * tooltip for the slice under the pointer. Each slice's share of the total determines its arc, its
 * percentage in the tooltip and its part of the accessible name.
 */
import { percentText, sumOf } from '@torvi/contracts';
import { type ReactNode, useState } from 'react';
import { ChartTooltip } from './ChartTooltip.tsx';

export interface DonutSlice {
  key: string;
  label: string;
  value: number;
  color: string;
  /** Formatted value for the tooltip. */
  display: string;
}

interface DonutChartProps {
  slices: readonly DonutSlice[];
  /** Content in the middle of the ring. */
  children: ReactNode;
}

const size = 208;
const ring = {
  cx: size / 2,
  cy: size / 2,
  r: size * 0.405,
  fill: 'none',
  strokeWidth: size * 0.15,
};

export function DonutChart({ slices, children }: DonutChartProps) {
  // Holds the key, not the slice, so that the tooltip shows current figures after new data arrives
  // and disappears if the slice is gone.
  const [pointed, setPointed] = useState<string>();
  // Negative values count as 0 here and in `shareOf`: 30, 10 and -5 have a total of 40 and shares
  // of 0.75, 0.25 and 0.
  const total = sumOf(slices, ({ value }) => Math.max(0, value));
  const shareOf = ({ value }: DonutSlice) => (total > 0 ? Math.max(0, value) / total : 0);
  const percentOf = (slice: DonutSlice) => percentText(shareOf(slice) * 100);
  const active = slices.find(({ key }) => key === pointed);
  const name = slices.map((slice) => `${slice.label} ${percentOf(slice)}`).join(', ');

  return (
    <figure className="relative mx-auto shrink-0" style={{ width: size, height: size }}>
      <svg
        width={size}
        height={size}
        role="img"
        aria-label={`Gráfico de rosca: ${name}`}
        className="-rotate-90"
        onPointerLeave={() => setPointed(undefined)}
      >
        {slices.map((slice, index) => {
          // `pathLength={1}` makes a share equal to a length along the ring. After a slice with a
          // share of 0.75, the next one starts at 0.75.
          const start = sumOf(slices.slice(0, index), shareOf);
          // Leaves a thin gap between slices. A single slice has none.
          const gap = slices.length > 1 ? 0.003 : 0;
          // A share of 0.25 becomes a dash of 0.247. The lower limit is needed because a share of
          // 0 minus the gap would be a negative dash length, which is invalid in SVG.
          const length = Math.max(0.001, shareOf(slice) - gap);
          return (
            <circle
              key={slice.key}
              {...ring}
              pathLength={1}
              stroke={slice.color}
              strokeDasharray={`${length} 2`}
              strokeDashoffset={-start}
              onPointerEnter={() => setPointed(slice.key)}
            />
          );
        })}
      </svg>
      <figcaption className="pointer-events-none absolute inset-0 grid place-content-center text-center">
        {children}
      </figcaption>
      {active && (
        <ChartTooltip
          title={active.label}
          rows={[
            { label: 'do total', value: percentOf(active), color: active.color },
            { label: '', value: active.display },
          ]}
          className="top-0 left-1/2 -translate-x-1/2"
        />
      )}
    </figure>
  );
}

import {
  type CashflowDay,
  type CashflowProjection,
  type DayKey,
  formatDayMonth,
  joined,
} from '@torvi/contracts';
import { chartTheme, smoothPath, useWidth } from '@torvi/ui';
import { type PointerEvent, useId, useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { financeDayLabel } from '../shared/entryTexts.ts';
import { cashflowShape } from './cashflowChart.ts';

const height = 260;
const frame = { height, top: 16, bottom: 46 };
/** Minimum width of a date label, in pixels. */
const labelRoom = 64;

interface CashflowChartProps {
  projection: CashflowProjection;
  today: DayKey;
}

/** Draws the expected balance of each day, in red below zero. The table below the chart has the same figures. */
export function CashflowChart({ projection, today }: CashflowChartProps) {
  const money = useMoney();
  const isHidden = usePrivacyHidden();
  const id = useId().replace(/[^\w-]/g, '');
  const [measure, width] = useWidth();
  const [pointed, setPointed] = useState<number | null>(null);
  const { series, lowest } = projection;
  const { points, zeroY, ticks, left } = cashflowShape(
    series.map(({ balanceCents }) => balanceCents),
    { ...frame, width: Math.max(1, width - 8) },
  );
  const [first, last] = [points[0], points.at(-1)];
  const line = smoothPath(points);
  const lowestPoint = points[series.findIndex(({ date }) => date === lowest.date)];
  const active = pointed === null ? undefined : points[pointed];
  const activeDay = pointed === null ? undefined : series[pointed];
  const lastIndex = series.length - 1;
  const every = Math.max(1, Math.ceil(series.length / Math.max(1, Math.floor(width / labelRoom))));

  function follow(event: PointerEvent<SVGSVGElement>) {
    const x = event.clientX - event.currentTarget.getBoundingClientRect().left;
    const gap = (points[1]?.x ?? 1) - (first?.x ?? 0);
    const index = Math.round((x - left) / gap);
    setPointed(Math.min(lastIndex, Math.max(0, index)));
  }

  return (
    <div ref={measure} className="relative" style={{ height }}>
      {first && last && width > 0 && (
        <svg
          width={width}
          height={height}
          role="img"
          aria-label="Saldo projetado, dia a dia"
          className="absolute inset-0 touch-pan-y"
          onPointerMove={follow}
          onPointerDown={follow}
          onPointerLeave={() => setPointed(null)}
        >
          <clipPath id={`${id}above`}>
            <rect width={width} height={Math.max(0, zeroY)} />
          </clipPath>
          <clipPath id={`${id}below`}>
            <rect y={zeroY} width={width} height={Math.max(0, height - zeroY)} />
          </clipPath>
          {ticks.map(({ cents, label, y }) => (
            <g key={cents}>
              <line x1={left} x2={width} y1={y} y2={y} {...chartTheme.grid} />
              {!isHidden && (
                <text x={left - 8} y={y + 4} textAnchor="end" {...chartTheme.axis}>
                  {label}
                </text>
              )}
            </g>
          ))}
          {[
            ['above', chartTheme.primary],
            ['below', 'var(--color-danger)'],
          ].map(([side, color]) => (
            <g key={side} clipPath={`url(#${id}${side})`}>
              <path
                d={`${line}L${last.x},${zeroY}L${first.x},${zeroY}Z`}
                fill={color}
                fillOpacity={0.14}
              />
              <path d={line} fill="none" stroke={color} strokeWidth={2} strokeLinejoin="round" />
            </g>
          ))}
          {lowest.balanceCents < 0 && (
            <line
              x1={left}
              x2={width}
              y1={zeroY}
              y2={zeroY}
              stroke="var(--color-danger)"
              strokeOpacity={0.7}
              strokeDasharray="4 4"
            />
          )}
          {series.map(
            ({ date }, index) =>
              (index === lastIndex || (index % every === 0 && lastIndex - index >= every)) && (
                <text
                  key={date}
                  x={points[index]?.x}
                  y={height - 8}
                  textAnchor={index === 0 ? 'start' : index === lastIndex ? 'end' : 'middle'}
                  {...chartTheme.axis}
                >
                  {date === today ? 'Hoje' : formatDayMonth(date)}
                </text>
              ),
          )}
          {lowestPoint && (
            <>
              <circle
                cx={lowestPoint.x}
                cy={lowestPoint.y}
                r={5}
                fill={lowest.balanceCents < 0 ? 'var(--color-danger)' : chartTheme.primary}
                stroke="var(--color-surface)"
                strokeWidth={2}
              />
              {!isHidden && (
                <text
                  x={lowestPoint.x}
                  y={lowestPoint.y + 20}
                  textAnchor={anchorAt(lowestPoint.x, { left, width })}
                  {...chartTheme.axis}
                >
                  Menor: {money(lowest.balanceCents)}
                </text>
              )}
            </>
          )}
          {active && (
            <>
              <line
                x1={active.x}
                x2={active.x}
                y1={frame.top}
                y2={height - frame.bottom}
                {...chartTheme.cursorLine}
              />
              <circle cx={active.x} cy={active.y} {...chartTheme.line.activeDot} />
            </>
          )}
        </svg>
      )}
      {active && activeDay && (
        <Tooltip day={activeDay} today={today} money={money} x={active.x} width={width} />
      )}
    </div>
  );
}

/** Returns the text alignment that keeps a label inside the chart. */
function anchorAt(x: number, { left, width }: { left: number; width: number }) {
  if (x < left + labelRoom) return 'start';
  return x > width - labelRoom ? 'end' : 'middle';
}

interface TooltipProps {
  day: CashflowDay;
  today: DayKey;
  money: (cents: number) => string;
  x: number;
  width: number;
}

function Tooltip({ day, today, money, x, width }: TooltipProps) {
  const { date, balanceCents, inCents, outCents } = day;
  const moved = [inCents > 0 && `+ ${money(inCents)}`, outCents > 0 && `− ${money(outCents)}`];
  return (
    <div
      aria-hidden="true"
      style={x > width / 2 ? { right: width - x + 12 } : { left: x + 12 }}
      className="pointer-events-none absolute top-3 rounded-lg border border-line bg-elevated px-3 py-2 text-caption shadow-float"
    >
      <p className="text-ink-2">{financeDayLabel(date, today)}</p>
      <p
        className={
          balanceCents < 0 ? 'text-body font-semibold text-danger' : 'text-body font-semibold'
        }
      >
        {money(balanceCents)}
      </p>
      {moved.some(Boolean) && <p className="text-ink-2">{joined(' · ', moved)}</p>}
    </div>
  );
}

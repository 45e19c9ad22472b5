/*
 * Turns one set of title, rows and footer into two forms: a box to look at and a single line of
 * text for assistive technology. A chart can pass the same object to both, which keeps them in
 * step. The box is positioned absolutely and ignores the pointer, so the caller provides a
 * positioned ancestor and the offsets.
 */
import { joined } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { CSSProperties } from 'react';

interface TooltipRow {
  /**
   * Also the row's React key, so two rows of one tooltip can't share a label.
   */
  label: string;
  value: string;
  color?: string | undefined;
}

export interface TooltipContent {
  title: string;
  rows: readonly TooltipRow[];
  /** Last line of the tooltip. Its second part is in bold. */
  footer?: readonly [text: string, strong?: string] | undefined;
}

interface ChartTooltipProps extends TooltipContent {
  className?: string | undefined;
  style?: CSSProperties | undefined;
}

/**
 * Shows the values at the pointer's position. Screen readers ignore this tooltip and read the text from `tooltipText`.
 */
export function ChartTooltip({ title, rows, footer, className, style }: ChartTooltipProps) {
  return (
    <div
      aria-hidden="true"
      style={style}
      className={cx(
        'pointer-events-none absolute z-3 w-max min-w-40 max-w-64 rounded-lg border border-line bg-elevated px-3 py-2 text-caption whitespace-nowrap shadow-float',
        className,
      )}
    >
      <p className="cut text-ink-3">{title}</p>
      {rows.map(({ label, value, color }) => (
        <p key={label} className="flex items-center gap-1.5 text-ink-3">
          {color && <span className="h-0.75 w-3 rounded-full" style={{ background: color }} />}
          <b className="font-semibold text-ink text-label tabular-nums">{value}</b>
          {label}
        </p>
      ))}
      {footer && (
        <p className="mt-1 border-t border-line pt-1 text-ink-2">
          {footer[0]}
          {footer[1] && <b className="font-semibold text-ink tabular-nums">{footer[1]}</b>}
        </p>
      )}
    </div>
  );
}

export function tooltipText({ title, rows, footer = [''] }: TooltipContent): string {
  // `trim` removes the space that a row with an empty label would leave. The footer's parts are
  // joined without a separator, as in the box, so a space between them has to be part of the text.
  const parts = [...rows.map(({ label, value }) => `${value} ${label}`.trim()), footer.join('')];
  return `${title}: ${joined(', ', parts)}`;
}

/** How every chart looks in both themes: attributes of its SVG elements, and sizes in pixels. */
export const chartTheme = {
  /** The point that matters, such as today's. */
  primary: 'var(--color-chart-1)',
  /** All the others. */
  primarySoft: 'var(--color-primary-soft-2)',
  grid: { stroke: 'var(--color-line)' },
  axis: { fill: 'var(--color-ink-3)', fontSize: 12 },
  bar: { radius: 6, maxWidth: 72 },
  line: {
    strokeWidth: 2,
    activeDot: { r: 4, fill: 'var(--color-chart-1)', stroke: 'var(--color-surface)' },
  },
  /** What follows the pointer: a band behind a bar, or a line through the points. */
  cursor: { fill: 'var(--color-surface-2)' },
  cursorLine: { stroke: 'var(--color-line-strong)' },
  tooltip: { wrapperStyle: { pointerEvents: 'none', outline: 'none' } },
} as const;

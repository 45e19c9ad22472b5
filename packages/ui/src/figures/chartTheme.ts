/** Style of all charts: attributes for SVG elements, and sizes in pixels. The colours follow the theme. */
export const chartTheme = {
  /** Colour of the most important bar or point, such as today's. */
  primary: 'var(--color-chart-1)',
  /** Colour of all other bars or points. */
  primarySoft: 'var(--color-primary-soft-2)',
  grid: { stroke: 'var(--color-line)' },
  axis: { fill: 'var(--color-ink-3)', fontSize: 12 },
  bar: { radius: 6, maxWidth: 72 },
  line: {
    strokeWidth: 2,
    activeDot: { r: 4, fill: 'var(--color-chart-1)', stroke: 'var(--color-surface)' },
  },
  /** Band behind the bar under the pointer. Line charts have a vertical line instead, `cursorLine`. */
  cursor: { fill: 'var(--color-surface-2)' },
  cursorLine: { stroke: 'var(--color-line-strong)' },
  tooltip: { wrapperStyle: { pointerEvents: 'none', outline: 'none' } },
} as const;

/*
 * Renders the colour key of a chart as a wrapping list in which a swatch precedes each label. The
 * swatch is hidden from screen readers, so the label alone has to identify the series.
 */
import { cx } from '@torvi/ui';

const shapes = { dot: 'size-2.5 rounded-full', square: 'size-2.5 rounded-[3px]' };

interface SwatchProps {
  color: string;
  shape?: keyof typeof shapes | undefined;
  className?: string | undefined;
}

/** Shows a small area in the colour of a chart series, for legends and lists. */
export function Swatch({ color, shape = 'square', className }: SwatchProps) {
  return (
    <span
      aria-hidden="true"
      style={{ background: color }}
      className={cx('inline-block shrink-0', shapes[shape], className)}
    />
  );
}

interface ChartLegendProps {
  /**
   * Labels are also the React keys, so they must differ within one legend.
   */
  items: readonly { label: string; color: string }[];
}

export function ChartLegend({ items }: ChartLegendProps) {
  return (
    <ul className="flex flex-wrap gap-x-4 gap-y-1 text-caption text-ink-2">
      {items.map(({ label, color }) => (
        <li key={label} className="flex items-center gap-1.5">
          <Swatch color={color} /> {label}
        </li>
      ))}
    </ul>
  );
}

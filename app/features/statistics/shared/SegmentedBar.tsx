/*
 * Renders one horizontal bar split in proportion to the segments' values, with the percentages in
 * its accessible name and in each part's title.
 */
import { percentText, sumOf } from '@torvi/contracts';

interface SegmentedBarProps {
  label: string;
  segments: readonly { label: string; value: number; color: string }[];
}

export function SegmentedBar({ label, segments }: SegmentedBarProps) {
  // Without this filter, the total could be 0 and the division below would fail. Values of 3, 1
  // and 0 leave two parts, with 75% and 25%.
  const drawn = segments.filter(({ value }) => value > 0);
  const total = sumOf(drawn, ({ value }) => value);
  const parts = drawn.map((segment) => ({
    ...segment,
    text: `${segment.label}: ${percentText((segment.value / total) * 100)}`,
  }));
  return (
    <div
      role="img"
      aria-label={`${label}: ${parts.map(({ text }) => text).join(', ') || 'sem dados'}`}
      className="flex h-4 gap-0.5 overflow-clip rounded-md bg-surface-2"
    >
      {parts.map(({ label, text, value, color }) => (
        <span
          key={label}
          title={text}
          style={{ flexGrow: value / total, background: color }}
          className="min-w-0.75 basis-0"
        />
      ))}
    </div>
  );
}

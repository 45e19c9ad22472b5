import { formatInteger } from '@torvi/contracts';
import { useMoney } from '#core/money/useMoney.ts';
import type { AxisKind } from './axisScale.ts';
import { ColumnPlot } from './ColumnPlot.tsx';
import { chartSeriesColors } from './chartColors.ts';

interface Column {
  key: string;
  label: string;
  value: number;
  title: () => string;
  /** Returns a further fact about the column, for the last line of its tooltip. */
  extra: () => string;
}

interface ColumnChartProps {
  data: readonly Column[];
  kind: AxisKind;
  /** Name of the shown values, such as "Faturamento". Absent: the tooltip has the text of `extra` in its place. */
  name?: string;
  /** Key of the column to highlight. */
  highlighted?: string | undefined;
  /** Whether the chart has a value axis. Without the axis, the highlighted column's label is bold. */
  hasAxis?: boolean | undefined;
  'aria-label': string;
}

export function ColumnChart({
  data,
  kind,
  name,
  highlighted,
  hasAxis = true,
  'aria-label': label,
}: ColumnChartProps) {
  const money = useMoney();
  return (
    <ColumnPlot
      kind={kind}
      hasAxis={hasAxis}
      aria-label={label}
      columns={data.map(({ key, label, value, title, extra }) => ({
        key,
        label,
        hasBoldLabel: !hasAxis && key === highlighted,
        bars: [
          {
            value,
            color: key === highlighted ? chartSeriesColors[0] : 'var(--color-primary-soft-2)',
          },
        ],
        tooltip: () => ({
          title: title(),
          rows: [
            {
              label: name?.toLowerCase() ?? `· ${extra()}`,
              value: kind === 'money' ? money(value) : formatInteger(value),
            },
          ],
          footer: name ? [extra()] : undefined,
        }),
      }))}
    />
  );
}

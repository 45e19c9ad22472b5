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
  /** What else is known of it. */
  extra: () => string;
}

interface ColumnChartProps {
  data: readonly Column[];
  kind: AxisKind;
  /** What the values are. */
  name: string;
  /** The column that stands out. */
  best?: string | undefined;
  'aria-label': string;
}

export function ColumnChart({ data, kind, name, best, 'aria-label': label }: ColumnChartProps) {
  const money = useMoney();
  return (
    <ColumnPlot
      kind={kind}
      aria-label={label}
      columns={data.map(({ key, label, value, title, extra }) => ({
        key,
        label,
        bars: [
          { value, color: key === best ? chartSeriesColors[0] : 'var(--color-primary-soft-2)' },
        ],
        tooltip: () => ({
          title: title(),
          rows: [
            {
              label: name.toLowerCase(),
              value: kind === 'money' ? money(value) : formatInteger(value),
            },
          ],
          footer: [extra()],
        }),
      }))}
    />
  );
}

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
  /** Name of the shown values, such as "Faturamento". */
  name: string;
  /** Key of the column to highlight. */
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

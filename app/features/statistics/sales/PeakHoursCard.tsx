/*
 * Shows when a shop sells the most, as a heat map by weekday and hour, a matching table and a line
 * that names the peak. The report provides the cells, and the chosen metric, number of sales or
 * revenue, decides which value is compared and displayed. Switching it only recalculates from the
 * same cells and requests nothing.
 */
import {
  countLabel,
  formatInteger,
  type SalesReport,
  WEEKDAY_LONG,
  WEEKDAY_SHORT,
} from '@torvi/contracts';
import { SegmentedControl } from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { type HeatMetric, heatmapHours, heatValue, weekdays } from './peakHours.ts';
import { SalesHeatMap } from './SalesHeatMap.tsx';

interface PeakHoursCardProps {
  report: SalesReport;
  loading: boolean;
  className?: string | undefined;
}

export function PeakHoursCard({
  report: { heatmap: cells },
  loading,
  className,
}: PeakHoursCardProps) {
  const money = useMoney();
  const [metric, setMetric] = useState<HeatMetric>('count');
  // Looks at the number of sales whatever the metric is, so that switching to revenue can't make
  // the map disappear.
  const hasSales = cells.some(({ salesCount }) => salesCount > 0);
  // The 0 covers an empty list, for which Math.max would return −Infinity.
  const highest = Math.max(0, ...cells.map((cell) => heatValue(cell, metric)));
  // If several cells share the highest value, the first in the report is named. When nothing is
  // above 0, there is no peak and the footer is left out.
  const peak = highest > 0 ? cells.find((cell) => heatValue(cell, metric) === highest) : undefined;
  const hours = heatmapHours(cells);
  // Returns the table text of one weekday and hour. A dash means that the report has no cell for
  // it, while a cell with the value 0 shows that 0.
  const text = (weekday: number, hour: number) => {
    const cell = cells.find((other) => other.weekday === weekday && other.hour === hour);
    if (!cell) return '–';
    return metric === 'count' ? formatInteger(cell.salesCount) : money(cell.revenueCents);
  };
  // Headings and rows run through the same hours, so the cells line up with their columns.
  const table = {
    caption: 'Vendas por dia da semana e hora',
    columns: ['Dia', ...hours.map((hour) => `${hour}h`)],
    rows: () =>
      weekdays.map((weekday) => [
        WEEKDAY_SHORT[weekday] ?? '',
        ...hours.map((hour) => text(weekday, hour)),
      ]),
  };
  // A cell stands for one hour, so the footer ends the range at the next: a peak at 14 reads "das
  // 14h às 15h". Its figure follows the metric in use.
  return (
    <ChartCard
      title="Dias e horários de pico"
      subtitle="Quando sua loja mais vende"
      loading={loading}
      className={className}
      controls={
        <SegmentedControl
          aria-label="Valor do mapa"
          size="sm"
          value={metric}
          onChange={setMetric}
          options={[
            { value: 'count', label: 'Vendas' },
            { value: 'revenue', label: 'Faturamento' },
          ]}
        />
      }
      table={hasSales ? table : undefined}
      footer={
        hasSales &&
        peak && (
          <>
            Pico:{' '}
            <b className="font-semibold">
              {WEEKDAY_LONG[peak.weekday]}, das {peak.hour}h às {peak.hour + 1}h
            </b>{' '}
            ·{' '}
            {metric === 'count'
              ? countLabel(peak.salesCount, 'venda', 'vendas')
              : money(peak.revenueCents)}
          </>
        )
      }
    >
      {hasSales ? (
        <SalesHeatMap cells={cells} metric={metric} />
      ) : (
        <ChartEmptyState title="Sem vendas no período" />
      )}
    </ChartCard>
  );
}

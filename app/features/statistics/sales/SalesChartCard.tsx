/*
 * Draws the sales of a period as columns and offers the same data as a table, showing one of three
 * values per bucket. The chosen value selects an accessor in `metrics`, and that accessor feeds
 * the column heights, the highest value and the bucket named in the footer. The interval isn't
 * held here: it comes from the loaded report, and a new choice goes to the parent through
 * `onGranularity`. Profit is offered only when the report's totals contain it.
 */
import {
  countLabel,
  formatInteger,
  type ReportGranularity,
  type SalesBucket,
  type SalesReport,
  WEEKDAY_SHORT,
} from '@torvi/contracts';
import { SegmentedControl, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { ColumnChart } from '../shared/ColumnChart.tsx';
import { bucketTitle, granularityTexts } from './buckets.ts';

/**
 * Money values stay in cents until they are formatted. A bucket with a null profit counts as 0 in
 * the chart, while the table shows "–" for it.
 */
const metrics = {
  revenue: { label: 'Faturamento', of: (bucket: SalesBucket) => bucket.revenueCents },
  count: { label: 'Vendas', of: (bucket: SalesBucket) => bucket.salesCount },
  profit: { label: 'Lucro', of: (bucket: SalesBucket) => bucket.profitCents ?? 0 },
};
type Metric = keyof typeof metrics;

interface SalesChartCardProps {
  report: SalesReport;
  loading: boolean;
  /** Intervals into which the period can be divided. */
  granularities: readonly ReportGranularity[];
  onGranularity: (granularity: ReportGranularity) => void;
  className?: string | undefined;
}

export function SalesChartCard({
  report: { series, totals, granularity },
  loading,
  granularities,
  onGranularity,
  className,
}: SalesChartCardProps) {
  const money = useMoney();
  const isDesktop = useIsDesktop();
  const [chosen, setChosen] = useState<Metric>('revenue');
  // Null means that the report has no profit figure. A profit of 0 is a real value and keeps the
  // option.
  const hasProfit = totals.profitCents !== null;
  // The choice stays in state while the report lacks profit, so the chart falls back to revenue
  // and returns to profit with a later report that has it.
  const metric = chosen === 'profit' && !hasProfit ? 'revenue' : chosen;
  const { label, of } = metrics[metric];
  const isCount = metric === 'count';
  const division = granularityTexts[granularity];
  const title = `${label} por ${division.label.toLowerCase()}`;

  // The 0 covers an empty series, for which Math.max would return -Infinity. It also leaves no
  // best bucket when no value is above 0, for example with profits of -500 and -200.
  const highest = Math.max(0, ...series.map(of));
  // When buckets tie, the first one in the series wins. Without a best bucket, the footer and the
  // highlighted column are left out.
  const best = highest > 0 ? series.find((bucket) => of(bucket) === highest) : undefined;
  const offered = (Object.keys(metrics) as Metric[]).filter((key) => key !== 'profit' || hasProfit);
  return (
    <ChartCard
      title={title}
      loading={loading}
      className={className}
      controls={
        <>
          <SegmentedControl
            aria-label="Valor do gráfico"
            size="sm"
            value={metric}
            onChange={setChosen}
            options={offered.map((value) => ({ value, label: metrics[value].label }))}
          />
          {granularities.length > 1 && (
            <SegmentedControl
              aria-label="Intervalo"
              size="sm"
              value={granularity}
              onChange={onGranularity}
              options={granularities.map((value) => ({
                value,
                label: granularityTexts[value].label,
              }))}
            />
          )}
        </>
      }
      table={{
        caption: title,
        columns: ['Período', 'Faturamento', 'Vendas', ...(hasProfit ? ['Lucro'] : [])],
        // Being a function, this formats the rows when the table asks for them, not each time the
        // card renders. Small screens get short weekday names in daily titles.
        rows: () =>
          series.map(({ key, revenueCents, salesCount, profitCents }) => [
            bucketTitle(key, granularity, isDesktop ? undefined : WEEKDAY_SHORT),
            money(revenueCents),
            formatInteger(salesCount),
            ...(hasProfit ? [profitCents === null ? '–' : money(profitCents)] : []),
          ]),
      }}
      footer={
        best && (
          <>
            {division.best}: <b className="font-semibold">{bucketTitle(best.key, granularity)}</b> ·{' '}
            <span className="whitespace-nowrap">
              {isCount ? formatInteger(highest) : money(highest)}
            </span>
          </>
        )
      }
    >
      {totals.salesCount === 0 ? (
        <ChartEmptyState
          title="Nenhuma venda neste período"
          description="Escolha outro período ou registre uma venda."
        />
      ) : (
        <ColumnChart
          kind={isCount ? 'count' : 'money'}
          name={label}
          highlighted={best?.key}
          aria-label={`Gráfico de colunas: ${title.toLowerCase()}`}
          data={series.map((bucket) => ({
            key: bucket.key,
            label: bucket.label,
            value: of(bucket),
            title: () => bucketTitle(bucket.key, granularity),
            // Adds the figure that the columns don't show: the revenue when they count sales,
            // otherwise the number of sales.
            extra: () =>
              isCount
                ? `${money(bucket.revenueCents)} faturados`
                : countLabel(bucket.salesCount, 'venda', 'vendas'),
          }))}
        />
      )}
    </ChartCard>
  );
}

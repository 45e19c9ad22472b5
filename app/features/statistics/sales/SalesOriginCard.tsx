/*
 * Compares the sources of the period's sales by their part of the revenue. The report's sources
 * are sorted and given a label and colour once, and the resulting list feeds both the segmented
 * bar and the legend below it, so their order and colours agree.
 */
import { countLabel, percentText, type SalesReport, sumOf } from '@torvi/contracts';
import { useMoney } from '#core/money/useMoney.ts';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { Swatch } from '../shared/ChartLegend.tsx';
import { chartOtherColor, salesChannels } from '../shared/chartColors.ts';
import { SegmentedBar } from '../shared/SegmentedBar.tsx';

interface SalesOriginCardProps {
  report: SalesReport;
  loading: boolean;
}

/** Shows how much of the revenue came from the shop, the online catalogue and other sources. */
export function SalesOriginCard({ report, loading }: SalesOriginCardProps) {
  const money = useMoney();
  // Serves as the divisor for the percentages, so the list is rendered only when it is above 0.
  // With 3000 of 4000 cents, a source gets 75 percent.
  const total = sumOf(report.bySource, ({ revenueCents }) => revenueCents);
  // `toSorted` returns a new array. Sorting in place would reorder the report object, which the
  // other cards of the section receive too.
  const sources = report.bySource
    .toSorted((a, b) => b.revenueCents - a.revenueCents)
    .map(({ source, revenueCents, count }) => ({
      // The server may return a source that this version of the app doesn't know.
      ...(salesChannels[source] ?? { label: source, color: chartOtherColor }),
      value: revenueCents,
      count,
    }));
  return (
    <ChartCard
      title="Origem das vendas"
      subtitle="Loja física (PDV) × catálogo online"
      loading={loading}
    >
      {total > 0 ? (
        <>
          <SegmentedBar label="Faturamento por origem" segments={sources} />
          <ul className="mt-2 divide-y divide-line">
            {sources.map(({ label, color, value, count }) => (
              <li key={label} className="flex items-start gap-2.5 py-4">
                <Swatch color={color} className="mt-1.5" />
                <div className="min-w-0 grow">
                  <p>{label}</p>
                  <p className="text-caption text-ink-3">{countLabel(count, 'venda', 'vendas')}</p>
                </div>
                <div className="text-right whitespace-nowrap tabular-nums">
                  <p className="font-semibold">{percentText((value / total) * 100)}</p>
                  <p className="text-caption text-ink-3">{money(value)}</p>
                </div>
              </li>
            ))}
          </ul>
        </>
      ) : (
        <ChartEmptyState title="Sem vendas no período" />
      )}
    </ChartCard>
  );
}

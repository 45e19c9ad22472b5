/*
 * Loads the sales report of a period and lays it out as key figures, a notice about missing costs
 * and four cards. The period's length decides which chart intervals are offered, and the interval
 * in use is part of the report request. A choice in the chart card comes back through `setChosen`,
 * changes that request and so leads to another report. All cards get the same report and loading
 * flag.
 */
import {
  formatInteger,
  joined,
  type PeriodValue,
  percentChange,
  percentText,
  periodBounds,
  periodComparisonLabel,
  type ReportGranularity,
  type SalesReport,
} from '@torvi/contracts';
import { Notice, ReportSkeleton } from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { LoadError } from '#core/page/LoadError.tsx';
import { useSalesReport } from '../api/reports.ts';
import { Figure, FigureBoard } from '../shared/FigureBoard.tsx';
import { MoneyText } from '../shared/MoneyText.tsx';
import { granularityOptions } from './buckets.ts';
import { PaymentMethodsCard } from './PaymentMethodsCard.tsx';
import { PeakHoursCard } from './PeakHoursCard.tsx';
import { SalesChartCard } from './SalesChartCard.tsx';
import { SalesOriginCard } from './SalesOriginCard.tsx';

interface SalesSectionProps {
  period: PeriodValue;
  tz: string;
}

export function SalesSection({ period, tz }: SalesSectionProps) {
  // Interval that the user has chosen. It is kept when the period changes, even if it doesn't suit the new period.
  const [chosen, setChosen] = useState<ReportGranularity>();
  const offered = granularityOptions(periodBounds(period, tz).days);
  // A choice that doesn't suit the period is replaced by 'auto' in the request but stays in state.
  // For example, 'hour' isn't offered for 30 days, so 'auto' is sent; back on a single day, 'hour'
  // applies again. The chart reads the interval in use from the report, not from here.
  const granularity = chosen && offered.includes(chosen) ? chosen : 'auto';
  const { data, error, isFetching, refetch } = useSalesReport(period, granularity);

  // The error page and the skeleton appear only while there is no data. Once there is a report, a
  // later error doesn't replace it.
  if (!data) return error ? <LoadError error={error} onRetry={refetch} /> : <ReportSkeleton />;
  const card = { report: data, loading: isFetching };
  return (
    <>
      <SalesFigures report={data} comparedWith={periodComparisonLabel(period)} />
      <MissingCosts cents={data.missingCostCents} />
      <div className="grid grid-cols-1 gap-4 lg:grid-cols-3">
        <SalesChartCard
          {...card}
          granularities={offered}
          onGranularity={setChosen}
          className="lg:col-span-2"
        />
        <PaymentMethodsCard {...card} />
        <PeakHoursCard {...card} className="lg:col-span-2" />
        <SalesOriginCard {...card} />
      </div>
    </>
  );
}

interface SalesFiguresProps {
  report: SalesReport;
  comparedWith: string;
}

function SalesFigures({ report: { totals, previous }, comparedWith }: SalesFiguresProps) {
  const money = useMoney();
  // A null profit hides the profit figure altogether, while a loss is shown in the danger tone.
  const { profitCents, marginPercent, withoutCostCents } = totals;
  // False when there is no margin. The comparison with null keeps a margin of 0, which a plain
  // truth test would drop.
  const margin = marginPercent !== null && `Margem de ${percentText(marginPercent)}`;
  // The loose comparison with null covers both a missing previous period and a missing figure in
  // it. So if the previous profit is null, the profit shows no change, while the revenue still
  // passes its undefined or null value on to `percentChange`.
  const changeOf = (name: 'revenueCents' | 'salesCount' | 'avgTicketCents' | 'profitCents') =>
    // If there is nothing to compare with, only the first figure says so.
    name === 'revenueCents' || previous?.[name] != null
      ? { value: percentChange(totals[name] ?? 0, previous?.[name]), label: comparedWith }
      : undefined;
  return (
    <FigureBoard
      label="Vendas do período"
      facts={[
        ['Itens vendidos', formatInteger(totals.itemsSold)],
        ['Descontos dados', money(totals.discountsCents)],
        ['Taxas de pagamento', money(totals.feesCents)],
        ['Vendas canceladas', formatInteger(totals.canceledCount)],
      ]}
    >
      <Figure
        label="Faturamento"
        value={<MoneyText cents={totals.revenueCents} />}
        change={changeOf('revenueCents')}
      />
      <Figure
        label="Vendas"
        value={formatInteger(totals.salesCount)}
        change={changeOf('salesCount')}
      />
      <Figure
        label="Ticket médio"
        value={<MoneyText cents={totals.avgTicketCents} />}
        change={changeOf('avgTicketCents')}
      />
      {profitCents !== null && (
        <Figure
          label="Lucro"
          value={<MoneyText cents={profitCents} />}
          tone={profitCents < 0 ? 'danger' : undefined}
          change={changeOf('profitCents')}
          hint={
            withoutCostCents
              ? margin && `${margin} nas vendas com custo`
              : joined(' · ', [margin, 'vendas −\u00a0custo das peças'])
          }
        />
      )}
    </FigureBoard>
  );
}

/**
 * Tells the user which revenue the profit leaves out, and links to the products that need a cost.
 */
function MissingCosts({ cents }: { cents: number }) {
  const money = useMoney();
  // Stands after the hook because React needs hooks to run in the same order on every render.
  if (!cents) return null;
  return (
    <Notice>
      {money(cents)} vendidos sem custo cadastrado ficam fora do lucro.{' '}
      <TextLink to={paths.productsWithoutCost}>Cadastrar custos</TextLink>
    </Notice>
  );
}

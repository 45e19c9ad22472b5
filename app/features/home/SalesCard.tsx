import {
  capitalize,
  countLabel,
  type DashboardSummary,
  type DayKey,
  formatDayMonthLong,
  percentChange,
  sumOf,
  WEEKDAY_LONG,
  WEEKDAY_SHORT,
  weekdayIndex,
} from '@torvi/contracts';
import {
  AnimatedNumber,
  buttonClasses,
  Card,
  cx,
  DeltaBadge,
  MASKED_MONEY,
  SegmentedControl,
  Skeleton,
} from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { useSalesReport } from '#features/statistics/api/reports.ts';
import { ColumnChart } from '#features/statistics/shared/ColumnChart.tsx';

interface SalesCardProps {
  summary: DashboardSummary;
  today: DayKey;
  className?: string | undefined;
}

/** Shows a chart of the revenue per day, for the last 7 or 30 days. */
export function SalesCard({ summary, today, className }: SalesCardProps) {
  const [days, setDays] = useState<'7' | '30'>('7');
  const seesReports = usePermission('reports.view');
  const canSell = usePermission('sales.create');
  const isHidden = usePrivacyHidden();
  const isMonth = days === '30';
  const month = useSalesReport({ preset: '30d' }, 'day', seesReports && isMonth);

  const week = summary.last7Days.map(({ date, ...figures }) => ({
    ...figures,
    key: date,
    label: date === today ? 'Hoje' : (WEEKDAY_SHORT[weekdayIndex(date)] ?? ''),
  }));
  const series = isMonth ? month.data?.series : week;
  const weekdays = isMonth ? WEEKDAY_SHORT : WEEKDAY_LONG;

  const totalCents = sumOf(series ?? [], ({ revenueCents }) => revenueCents);
  const count = sumOf(series ?? [], ({ salesCount }) => salesCount);
  const previous = isMonth ? month.data?.previous : undefined;
  const change = previous ? percentChange(totalCents, previous.revenueCents) : null;
  return (
    <Card className={cx('flex flex-col gap-4 p-4 sm:p-5', className)}>
      <header>
        <div className="flex items-center justify-between gap-3">
          <h2 className="font-semibold text-title">Vendas</h2>
          {seesReports && (
            <SegmentedControl
              aria-label="Período do gráfico"
              size="sm"
              value={days}
              onChange={setDays}
              options={[
                { value: '7', label: '7 dias' },
                { value: '30', label: '30 dias' },
              ]}
            />
          )}
        </div>
        {series ? (
          <p className="flex flex-wrap items-baseline gap-x-2.5 text-ink-2 text-label">
            <span className="font-figures font-semibold text-figure-kpi-lg text-ink tabular-nums">
              {isHidden ? (
                MASKED_MONEY
              ) : (
                <AnimatedNumber
                  value={totalCents}
                  format="money"
                  duration={0.7}
                  startOnView={false}
                />
              )}
            </span>
            {countLabel(count, 'venda', 'vendas')} nos últimos {days} dias
            {change !== null && <DeltaBadge value={change} suffix="vs. 30 dias anteriores" />}
          </p>
        ) : (
          <Skeleton className="my-1.25 h-6 w-48" />
        )}
      </header>
      <div className="relative flex min-h-52 grow flex-col">
        {series && (
          // Without sales, a message covers the chart, so the chart must not get the focus.
          <div inert={totalCents === 0} className="flex grow flex-col">
            <ColumnChart
              kind="money"
              hasAxis={false}
              highlighted={today}
              aria-label="Gráfico de colunas: faturamento por dia"
              data={series.map(({ key, label, revenueCents, salesCount }) => ({
                key,
                label,
                value: revenueCents,
                title: () => {
                  const weekday = capitalize(weekdays[weekdayIndex(key)] ?? '');
                  return `${key === today ? 'Hoje' : weekday}, ${formatDayMonthLong(key)}`;
                },
                extra: () => countLabel(salesCount, 'venda', 'vendas'),
              }))}
            />
          </div>
        )}
        {!series &&
          (month.isError ? (
            <p className="grid h-52 place-items-center text-center text-ink-2 text-label">
              Não foi possível carregar os 30 dias. Tente de novo em instantes.
            </p>
          ) : (
            <Skeleton className="h-52 rounded-lg" />
          ))}
        {series && totalCents === 0 && (
          <div className="absolute inset-0 grid place-content-center justify-items-center gap-3 bg-surface/80 text-center text-ink-2 text-label">
            {summary.hasSales
              ? 'Nenhuma venda neste período.'
              : 'O gráfico aparece aqui assim que você registrar a primeira venda.'}
            {!summary.hasSales && canSell && (
              <Link to={paths.sell} className={buttonClasses({ size: 'sm' })}>
                Registrar venda
              </Link>
            )}
          </div>
        )}
      </div>
    </Card>
  );
}

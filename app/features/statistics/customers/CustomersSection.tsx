import { countLabel, formatInteger, type PeriodValue, percentText, sumOf } from '@torvi/contracts';
import { Collapsible, ReportSkeleton, SegmentedControl } from '@torvi/ui';
import { type ReactNode, useDeferredValue, useState } from 'react';
import { FactLine } from '#core/page/FactLine.tsx';
import { LoadError } from '#core/page/LoadError.tsx';
import { type CustomerMetric, useCustomersReport } from '../api/reports.ts';
import { AbcClassBadge } from '../shared/AbcClassBadge.tsx';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { ChartLegend } from '../shared/ChartLegend.tsx';
import { abcClassColors } from '../shared/chartColors.ts';
import { SegmentedBar } from '../shared/SegmentedBar.tsx';
import { type AbcClassShare, abcSummary } from './abcSummary.ts';
import { CustomerRanking } from './CustomerRanking.tsx';

const words: Record<CustomerMetric, Record<'what' | 'ofIt' | 'title' | 'ranking', string>> = {
  revenue: {
    what: 'faturamento',
    ofIt: 'do faturamento',
    title: 'Faturamento',
    ranking: 'faturamento',
  },
  orders: { what: 'pedidos', ofIt: 'dos pedidos', title: 'Pedidos', ranking: 'nº de pedidos' },
};

/** Shows which customers make up most of the sales (ABC analysis). */
export function CustomersSection({ period }: { period: PeriodValue }) {
  'use memo';
  const [metric, setMetric] = useState<CustomerMetric>('revenue');
  const { data, error, isFetching, refetch } = useCustomersReport(period, metric);
  // The long customer list is rendered later, so that the chart can update at once.
  const ranked = useDeferredValue(data);
  const rankedBy = useDeferredValue(metric);
  if (!data) {
    return error ? <LoadError error={error} onRetry={refetch} /> : <ReportSkeleton tiles={0} />;
  }

  const classes = abcSummary(data);
  const total = sumOf(classes, ({ customers }) => customers);
  const card = {
    title: 'Curva ABC de clientes',
    loading: isFetching,
    controls: (
      <SegmentedControl
        aria-label="Classificar por"
        size="sm"
        value={metric}
        onChange={setMetric}
        options={[
          { value: 'revenue', label: 'Faturamento' },
          { value: 'orders', label: 'Pedidos' },
        ]}
      />
    ),
  };
  if (total === 0) {
    return (
      <ChartCard {...card}>
        <ChartEmptyState
          title="Nenhuma venda com cliente identificado"
          description="Vincule o cliente na hora da venda para descobrir quem mais compra na sua loja."
        />
      </ChartCard>
    );
  }
  return (
    <>
      <ChartCard
        {...card}
        subtitle={
          <FactLine
            facts={[
              `${countLabel(total, 'cliente comprou', 'clientes compraram')} no período`,
              `classificados por ${words[metric].ranking}`,
            ]}
          />
        }
        table={{
          caption: 'Resumo da curva ABC',
          columns: ['Classe', 'Clientes', '% dos clientes', `% ${words[metric].ofIt}`],
          rows: () =>
            classes.map(({ abcClass, customers, customersPercent, sharePercent }) => [
              `Classe ${abcClass}`,
              formatInteger(customers),
              percentText(customersPercent),
              percentText(sharePercent),
            ]),
        }}
      >
        <AbcCurve classes={classes} metric={metric} />
      </ChartCard>
      <Collapsible title="Como funciona a curva ABC?" subtitle="Entenda as classes A, B e C">
        <AbcExplained metric={metric} />
      </Collapsible>
      {ranked && (
        <CustomerRanking
          items={ranked.items}
          classes={abcSummary(ranked)}
          period={period}
          metric={rankedBy}
        />
      )}
    </>
  );
}

interface AbcCurveProps {
  classes: readonly AbcClassShare[];
  metric: CustomerMetric;
}

function AbcCurve({ classes, metric }: AbcCurveProps) {
  const { ofIt, title } = words[metric];
  const segments = (sizeOf: (share: AbcClassShare) => number) =>
    classes.map((share) => ({
      label: `Classe ${share.abcClass}`,
      value: sizeOf(share),
      color: abcClassColors[share.abcClass],
    }));
  return (
    <div className="grid gap-4">
      <div className="grid gap-1.5">
        <h3 className="text-ink-2 text-label">Clientes</h3>
        <SegmentedBar label="Clientes" segments={segments(({ customers }) => customers)} />
      </div>
      <div className="grid gap-1.5">
        <h3 className="text-ink-2 text-label">{title}</h3>
        <SegmentedBar label={title} segments={segments(({ sharePercent }) => sharePercent)} />
      </div>
      <ChartLegend items={segments(() => 0)} />
      <ul className="grid gap-3 md:grid-cols-3">
        {classes.map(({ abcClass, customers, customersPercent, sharePercent }) => (
          <li key={abcClass} className="flex items-start gap-2.5 rounded-lg bg-bg p-3 text-label">
            <AbcClassBadge abcClass={abcClass} />
            <p>
              <Strong>{countLabel(customers, 'cliente', 'clientes')}</Strong> (
              {percentText(customersPercent, 0)} do total) {customers === 1 ? 'gera' : 'geram'}{' '}
              <Strong>{percentText(sharePercent, 0)}</Strong> {ofIt}.
            </p>
          </li>
        ))}
      </ul>
    </div>
  );
}

function AbcExplained({ metric }: { metric: CustomerMetric }) {
  const { what, ofIt } = words[metric];
  const lines = [
    {
      abcClass: 'A',
      before: 'os clientes que, juntos, somam os primeiros',
      limit: '80%',
      after: ` ${ofIt}, os mais valiosos;`,
    },
    { abcClass: 'B', before: 'os próximos, que levam a soma de 80% até', limit: '95%', after: ';' },
    { abcClass: 'C', before: 'os demais, responsáveis pelos', limit: '5%', after: ' restantes.' },
  ] as const;
  return (
    <div className="grid gap-3">
      <p>
        Ordenamos os clientes do que mais gerou {what} para o que menos gerou e vamos somando a
        participação de cada um:
      </p>
      <ul className="grid gap-2">
        {lines.map(({ abcClass, before, limit, after }) => (
          <li key={abcClass} className="flex gap-2.5">
            <AbcClassBadge abcClass={abcClass} />
            <p>
              {before} <Strong>{limit}</Strong>
              {after}
            </p>
          </li>
        ))}
      </ul>
      <p className="text-ink-2">
        Dica: trate bem a classe A (novidades em primeira mão, mimos) e tente fazer a classe B
        comprar mais vezes.
      </p>
    </div>
  );
}

const Strong = ({ children }: { children: ReactNode }) => (
  <b className="font-semibold">{children}</b>
);

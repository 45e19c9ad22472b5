import { capitalize, type FinanceSummary } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { ChartLegend } from '../shared/ChartLegend.tsx';
import { ColumnPlot } from '../shared/ColumnPlot.tsx';
import { flowColors } from '../shared/chartColors.ts';
import { cashFlowBuckets } from './cashFlowBuckets.ts';

const incoming = { label: 'Entradas', color: flowColors.income };
const outgoing = { label: 'Saídas', color: flowColors.expense };

interface CashFlowCardProps {
  summary: FinanceSummary;
  loading: boolean;
  footer?: ReactNode;
}

/** Shows a chart with income above and expenses below the zero line. */
export function CashFlowCard({ summary, loading, footer }: CashFlowCardProps) {
  const money = useMoney();
  const { unit, buckets } = cashFlowBuckets(summary.series);
  const hasMoved = buckets.some(({ income, expense }) => income > 0 || expense > 0);
  const table = {
    caption: 'Fluxo de caixa',
    columns: [capitalize(unit), 'Entradas', 'Saídas', 'Saldo'],
    rows: () =>
      buckets.map(({ title, income, expense }) => [
        title,
        money(income),
        money(expense),
        money(income - expense),
      ]),
  };
  return (
    <ChartCard
      title="Fluxo de caixa"
      subtitle={`Entradas e saídas por ${unit}`}
      loading={loading}
      controls={<ChartLegend items={[incoming, outgoing]} />}
      table={hasMoved ? table : undefined}
      footer={footer}
    >
      {hasMoved ? (
        <ColumnPlot
          kind="money"
          aria-label={`Gráfico de colunas divergentes: entradas acima e saídas abaixo da linha zero, por ${unit}`}
          columns={buckets.map(({ key, label, title, income, expense }) => ({
            key,
            label,
            bars: [
              { value: income, color: incoming.color },
              { value: -expense, color: outgoing.color },
            ],
            tooltip: () => ({
              title,
              rows: [
                { ...incoming, value: money(income) },
                { ...outgoing, value: money(expense) },
              ],
              footer: ['Saldo: ', money(income - expense)],
            }),
          }))}
        />
      ) : (
        <ChartEmptyState
          title="Sem movimento no período"
          description="Vendas recebidas, fiado pago e contas pagas aparecem aqui."
        />
      )}
    </ChartCard>
  );
}

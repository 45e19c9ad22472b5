/*
 * Shows how the period's revenue is divided among the sellers, as a donut, a ranked list and a
 * table. `SellersSection` deals with loading, errors and periods without revenue, and hands the
 * rest to `SellersCard`. There, `splitSellerSlices` separates the sellers with their own slice
 * from those who share one. The list and the table use the full ranking, so a seller in the shared
 * slice still appears by name.
 */
import {
  countLabel,
  formatInteger,
  type PeriodValue,
  percentText,
  type SellersReport,
  sumOf,
} from '@torvi/contracts';
import { Card, ReportSkeleton } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { FactLine } from '#core/page/FactLine.tsx';
import { LoadError } from '#core/page/LoadError.tsx';
import { useSellersReport } from '../api/reports.ts';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { Swatch } from '../shared/ChartLegend.tsx';
import { chartOtherColor } from '../shared/chartColors.ts';
import { DonutChart, type DonutSlice } from '../shared/DonutChart.tsx';
import { MoneyText } from '../shared/MoneyText.tsx';
import { sellerKey, splitSellerSlices } from './splitSellerSlices.ts';

export function SellersSection({ period }: { period: PeriodValue }) {
  const { data, error, isFetching, refetch } = useSellersReport(period);
  // An error takes the place of the content only while no report is available. With a report, a
  // refetch just marks the card as loading.
  if (!data) {
    return error ? <LoadError error={error} onRetry={refetch} /> : <ReportSkeleton tiles={0} />;
  }
  // Tests the revenue, not the number of entries, so a list of sellers whose revenue adds up to 0
  // or less also gets the empty state. The donut would have no total to divide.
  if (sumOf(data.items, ({ revenueCents }) => revenueCents) <= 0) {
    return (
      <Card className="p-4 sm:p-5">
        <ChartEmptyState
          title="Nenhuma venda neste período"
          description="Quando a equipe vender, a participação de cada pessoa aparece aqui."
        />
      </Card>
    );
  }
  return <SellersCard sellers={data.items} loading={isFetching} />;
}

interface SellersCardProps {
  sellers: SellersReport['items'];
  loading: boolean;
}

function SellersCard({ sellers, loading }: SellersCardProps) {
  const money = useMoney();
  // With six sellers and five series colours, four sellers get their own slice and the last two
  // share one. `ranking` goes from the highest revenue down, whereas `slices` is in order of name.
  const { ranking, slices, othersCount, othersCents } = splitSellerSlices(sellers);
  // Sums the whole list, including sellers without a slice of their own, as the donut's centre
  // shows the team's total.
  const totalCents = sumOf(sellers, ({ revenueCents }) => revenueCents);
  // Decides whether the commission total and its explanation appear: at 0 both are left out.
  const commissionsCents = sumOf(sellers, ({ commissionCents }) => commissionCents);
  // Links the ranked list to the donut. A seller who isn't in this map belongs to the shared
  // slice, and the swatch falls back to that slice's colour. The key comes from `sellerKey`
  // because sales without a known seller have no id.
  const colors = new Map(slices.map(({ seller, color }) => [sellerKey(seller), color]));
  // The donut's slices follow the order of names, so they needn't match the order of the list
  // beside it.
  const parts: DonutSlice[] = slices.map(({ seller, color }) => ({
    key: sellerKey(seller),
    label: seller.name,
    value: seller.revenueCents,
    color,
    display: money(seller.revenueCents),
  }));
  // Skips the shared slice when everybody has a slice of their own, and also when the remaining
  // sellers have no revenue, for which there would be nothing to draw. Those sellers are still in
  // the ranking.
  if (othersCents > 0) {
    parts.push({
      key: 'outros',
      label: `Outros (${othersCount})`,
      value: othersCents,
      color: chartOtherColor,
      display: money(othersCents),
    });
  }

  return (
    <ChartCard
      title="Melhores vendedores"
      subtitle="Participação de cada operador no faturamento"
      loading={loading}
      table={{
        caption: 'Vendas por operador',
        columns: ['Operador', '%', 'Faturamento', 'Vendas', 'Ticket médio', 'Comissão'],
        // One row for each seller in the ranking. The percentage is the report's own
        // `sharePercent`; it isn't worked out from the totals above.
        rows: () =>
          ranking.map((seller) => [
            seller.name,
            percentText(seller.sharePercent),
            money(seller.revenueCents),
            formatInteger(seller.salesCount),
            money(seller.avgTicketCents),
            money(seller.commissionCents),
          ]),
      }}
    >
      <div className="grid grid-cols-1 items-center gap-6 md:grid-cols-[auto_minmax(0,1fr)] md:gap-10">
        <DonutChart slices={parts}>
          <span className="text-caption text-ink-3">Total</span>
          <b className="font-figures font-semibold text-figure-lg tabular-nums">
            <MoneyText cents={totalCents} compact />
          </b>
          <span className="text-caption text-ink-3">
            {countLabel(
              sumOf(sellers, ({ salesCount }) => salesCount),
              'venda',
              'vendas',
            )}
          </span>
        </DonutChart>
        <div>
          <ol className="divide-y divide-line">
            {ranking.map((seller, index) => (
              <li key={sellerKey(seller)} className="flex items-start gap-2.5 py-3">
                <span className="w-5 text-right text-caption text-ink-3 leading-5.5 tabular-nums">
                  {index + 1}
                </span>
                <Swatch
                  color={colors.get(sellerKey(seller)) ?? chartOtherColor}
                  className="mt-1.5"
                />
                <div className="min-w-0 grow">
                  <p className="cut">{seller.name}</p>
                  <p className="text-caption text-ink-3">
                    <FactLine
                      facts={[
                        countLabel(seller.salesCount, 'venda', 'vendas'),
                        `ticket ${money(seller.avgTicketCents)}`,
                        seller.commissionCents > 0 && `comissão ${money(seller.commissionCents)}`,
                      ]}
                    />
                  </p>
                </div>
                <div className="shrink-0 text-right tabular-nums">
                  <p className="font-semibold">{percentText(seller.sharePercent)}</p>
                  <p className="text-caption text-ink-3">{money(seller.revenueCents)}</p>
                </div>
              </li>
            ))}
          </ol>
          {commissionsCents > 0 && (
            <div className="border-t border-line pt-3">
              <p className="flex justify-between gap-3">
                Total de comissões
                <b className="font-semibold tabular-nums">{money(commissionsCents)}</b>
              </p>
              <p className="mt-1 text-caption text-ink-3">
                Devoluções e cancelamentos descontam no período da venda, mesmo se vierem depois.
              </p>
            </div>
          )}
        </div>
      </div>
    </ChartCard>
  );
}

/*
 * Shows the best-selling products of a period as ranked bars, with the same data as a table. The
 * chosen order is sent with the report request, and the items are shown in the order in which they
 * arrive; nothing is sorted here. The order also decides which figure sets the length of the bars
 * and which one moves to the details. Profit appears only if at least one product has it.
 */
import { formatQuantity, type PeriodValue, percentText } from '@torvi/contracts';
import { ReportSkeleton, SegmentedControl } from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { piecesText } from '#core/quantity/quantities.ts';
import { type ProductSort, useProductsReport } from '../api/reports.ts';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { RankedBarList } from '../shared/RankedBarList.tsx';

const title = 'Produtos mais vendidos';

export function ProductsSection({ period }: { period: PeriodValue }) {
  const money = useMoney();
  const [sort, setSort] = useState<ProductSort>('revenue');
  // Changing the order changes the arguments of this request, so the hook must stay above the
  // early returns.
  const { data, error, isFetching, refetch } = useProductsReport(period, sort);
  // Without data there is either an error to retry or a report still loading. Once there is data,
  // it stays on screen and an error isn't shown here.
  if (!data) {
    return error ? <LoadError error={error} onRetry={refetch} /> : <ReportSkeleton tiles={0} />;
  }

  const { items } = data;
  const byRevenue = sort === 'revenue';
  // A profit of null means that the product has no cost on record, which differs from a profit of
  // 0. If it is null for all products, or there are none, the profit column and the footer are
  // left out.
  const hasProfit = items.some(({ profitCents }) => profitCents !== null);
  const table = {
    caption: title,
    columns: ['Produto', 'Qtd.', 'Faturamento', '%', ...(hasProfit ? ['Lucro'] : [])],
    // Cells must follow the order of the columns above. The profit cell depends on the same
    // condition as its heading, so rows and headings keep the same length; a single missing profit
    // becomes a dash.
    rows: () =>
      items.map(({ name, quantity, revenueCents, sharePercent, profitCents }) => [
        name,
        formatQuantity(quantity),
        money(revenueCents),
        percentText(sharePercent),
        ...(hasProfit ? [profitCents === null ? '–' : money(profitCents)] : []),
      ]),
  };
  // Items without a product id use their name as the key and get no link. The bar shows the figure
  // that sets the order, and the details show the other one. The remark about a missing cost
  // appears only when another product has a profit, since it would otherwise repeat on every item.
  return (
    <ChartCard
      title={title}
      subtitle={`Ordenados ${byRevenue ? 'pelo faturamento' : 'pela quantidade vendida'}`}
      loading={isFetching}
      controls={
        <SegmentedControl
          aria-label="Ordem"
          size="sm"
          value={sort}
          onChange={setSort}
          options={[
            { value: 'revenue', label: 'Faturamento' },
            { value: 'quantity', label: 'Quantidade' },
          ]}
        />
      }
      table={items.length > 0 ? table : undefined}
      footer={hasProfit && 'Lucro: vendas − custo das peças'}
    >
      {items.length > 0 ? (
        <RankedBarList
          ranked
          aria-label="Ranking de produtos"
          items={items.map(
            ({ productId, name, quantity, unit, revenueCents, sharePercent, profitCents }) => ({
              key: productId ?? name,
              label: name,
              to: productId ? paths.product(productId) : undefined,
              value: byRevenue ? revenueCents : quantity,
              valueLabel: byRevenue ? money(revenueCents) : piecesText(quantity, unit),
              details: [
                byRevenue
                  ? `${formatQuantity(quantity, unit)} ${quantity === 1 ? 'vendido' : 'vendidos'}`
                  : money(revenueCents),
                `${percentText(sharePercent)} do total`,
                profitCents !== null && `lucro ${money(profitCents)}`,
                hasProfit && profitCents === null && 'sem custo cadastrado',
              ],
            }),
          )}
        />
      ) : (
        <ChartEmptyState title="Nenhum produto vendido neste período" />
      )}
    </ChartCard>
  );
}

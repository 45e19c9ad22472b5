/*
 * Shows which share of each size was sold, as bars and as a table of the same figures. Both are
 * derived from one array, and nothing here sorts it. An empty array removes the table and replaces
 * the bars with a hint.
 */
import {
  countLabel,
  formatQuantity,
  percentText,
  type StockInsightsReport,
} from '@torvi/contracts';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { RankedBarList } from '../shared/RankedBarList.tsx';

/**
 * Used as card title, table caption and accessible name of the list, so the three stay equal.
 */
const title = 'Giro por tamanho';

interface SizesCardProps {
  sizes: StockInsightsReport['bySize'];
  loading: boolean;
}

export function SizesCard({ sizes, loading }: SizesCardProps) {
  const table = {
    caption: title,
    columns: ['Tamanho', 'Vendidas', 'Em estoque', 'Giro'],
    // A function, so that rendering the card doesn't format the table rows by itself.
    rows: () =>
      sizes.map(({ size, soldQty, stock, sellThroughPercent }) => [
        size,
        formatQuantity(soldQty),
        formatQuantity(stock),
        percentText(sellThroughPercent),
      ]),
  };
  // The scale ends at 100 because the values are percentages, not at the best size. `size` is the
  // key of each bar, so it must be unique.
  return (
    <ChartCard
      title={title}
      subtitle="Quanto do estoque de cada tamanho foi vendido"
      loading={loading}
      table={sizes.length > 0 ? table : undefined}
    >
      {sizes.length > 0 ? (
        <RankedBarList
          aria-label={title}
          scaleMax={100}
          items={sizes.map(({ size, soldQty, stock, sellThroughPercent }) => ({
            key: size,
            label: size,
            value: sellThroughPercent,
            valueLabel: `${percentText(sellThroughPercent, 0)} vendido`,
            details: [
              countLabel(soldQty, 'vendida', 'vendidas'),
              `${formatQuantity(stock)} em estoque`,
            ],
          }))}
        />
      ) : (
        <ChartEmptyState
          title="Sem grade de tamanhos"
          description="Cadastre variações com a opção “Tamanho” para ver o giro de cada um."
        />
      )}
    </ChartCard>
  );
}

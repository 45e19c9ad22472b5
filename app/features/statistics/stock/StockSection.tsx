/*
 * Builds the stock part of the statistics: a picker for the sales window, and below it a report
 * for that window. The parent owns the chosen window, while the planning settings are read here
 * and sent along with the request. One loaded report then feeds the figures, the three cards and
 * the turnover table, so they all describe the same data. A shop that doesn't count stock gets an
 * explanation instead, and no report is requested.
 */
import {
  countLabel,
  formatInteger,
  formatQuantity,
  percentText,
  type StockInsightsReport,
  type StockWindow,
  stockWindows,
} from '@torvi/contracts';
import {
  buttonClasses,
  Collapsible,
  EmptyState,
  IlloOpenBox,
  ReportSkeleton,
  SegmentedControl,
} from '@torvi/ui';
import { Link } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { useStockCoverageParams } from '#features/stock/api/stock.ts';
import Package from '~icons/ph/package';
import { useStockInsightsReport } from '../api/reports.ts';
import { ChartDataTable } from '../shared/ChartDataTable.tsx';
import { Figure, FigureBoard } from '../shared/FigureBoard.tsx';
import { MoneyText } from '../shared/MoneyText.tsx';
import { RestockCard } from './RestockCard.tsx';
import { SizesCard } from './SizesCard.tsx';
import { StalledCard } from './StalledCard.tsx';

interface StockSectionProps {
  /**
   * The parent holds this value. The picker reports a choice through `onDaysChange` and changes
   * only when the new value comes back.
   */
  days: StockWindow;
  onDaysChange: (days: StockWindow) => void;
  /** Whether the shop controls the stock of at least one product. */
  isCounted: boolean;
}

/** Compares the stock with recent sales, to find products that don't sell and products that run out. */
export function StockSection({ days, onDaysChange, isCounted }: StockSectionProps) {
  // Returns before StockReport is mounted. Its query hook therefore doesn't run for a shop without
  // counted products.
  if (!isCounted) return <NothingCounted />;
  // The picker is outside StockReport, so it stays usable while a report loads or after it has
  // failed.
  return (
    <>
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <p className="text-ink-2 text-label">Analisar as vendas dos últimos</p>
        <SegmentedControl
          aria-label="Dias de vendas analisados"
          size="sm"
          options={stockWindows.map((value) => ({ value, label: `${value} dias` }))}
          value={days}
          onChange={onDaysChange}
        />
      </div>
      <StockReport days={days} />
    </>
  );
}

function NothingCounted() {
  return (
    <EmptyState
      illustration={<IlloOpenBox />}
      title="Sua loja não controla o estoque"
      description="Sem contar as peças, não dá para saber o que está parado nem o que repor. Ative o controle de cada produto na lista de estoque."
      actions={
        <Link
          to={withQuery(paths.products, { aba: 'estoque' })}
          className={buttonClasses({ variant: 'outline' })}
        >
          Ver o estoque dos produtos
        </Link>
      }
    />
  );
}

/**
 * Loads the report and shares it with the cards. It is a component of its own so that its hooks
 * run only when stock is counted.
 */
function StockReport({ days }: { days: StockWindow }) {
  // Only the values are needed here. The same object goes to the query and to RestockCard, which
  // keeps the card's text in line with the request.
  const [planning] = useStockCoverageParams();
  const { data, error, isFetching, refetch } = useStockInsightsReport(days, planning);
  // Data is checked before the error. If a later refresh fails, the report that is already there
  // stays on screen, and the error appears only when there is nothing to show.
  if (!data) {
    return error ? <LoadError error={error} onRetry={refetch} /> : <ReportSkeleton tiles={4} />;
  }
  return (
    <>
      <StalledFigures report={data} />
      <div className="grid grid-cols-1 items-start gap-4 lg:grid-cols-2">
        <StalledCard report={data} loading={isFetching} />
        <SizesCard sizes={data.bySize} loading={isFetching} />
      </div>
      <RestockCard report={data} planning={planning} loading={isFetching} />
      {data.turnover.length > 0 && <Turnover report={data} />}
    </>
  );
}

/**
 * Uses the totals of the report instead of adding up the stalled rows, which can be an incomplete
 * list.
 */
function StalledFigures({ report }: { report: StockInsightsReport }) {
  // A null cost leaves out the fourth figure. A cost of 0 is a real amount and is still shown.
  const { products, units, valueCents, costCents } = report.stalledTotals;
  return (
    <FigureBoard label="Estoque parado">
      <Figure
        label="Produtos parados"
        icon={<Package aria-hidden="true" className="size-4" />}
        value={formatInteger(products)}
        hint={`com peças sem venda em ${report.days} dias`}
      />
      <Figure label="Peças paradas" value={formatQuantity(units)} hint="unidades em estoque" />
      <Figure
        label="Valor parado"
        value={<MoneyText cents={valueCents} />}
        hint="pelo preço de venda"
      />
      {costCents !== null && (
        <Figure
          label="Custo parado"
          value={<MoneyText cents={costCents} />}
          hint="dinheiro investido"
        />
      )}
    </FigureBoard>
  );
}

/**
 * Lists the variations with their cover in days, rounded to whole days: 12.4 becomes "12 dias".
 * Null means that no cover can be given and becomes "sem vendas". If the report has fewer rows
 * than `turnoverCount`, a note gives both numbers.
 */
function Turnover({ report: { turnover, turnoverCount } }: { report: StockInsightsReport }) {
  return (
    <Collapsible
      title="Giro por produto"
      subtitle="Vendido × estoque e dias de cobertura de cada variação"
    >
      <ChartDataTable
        caption="Giro por produto"
        columns={['Produto', 'Vendido', 'Estoque', 'Giro', 'Cobertura']}
        rows={() =>
          turnover.map(({ name, variantName, soldQty, stock, sellThroughPercent, daysOfStock }) => [
            variantName ? `${name} · ${variantName}` : name,
            formatQuantity(soldQty),
            formatQuantity(stock),
            percentText(sellThroughPercent, 0),
            daysOfStock === null
              ? 'sem vendas'
              : countLabel(Math.round(daysOfStock), 'dia', 'dias'),
          ])
        }
      />
      {turnover.length < turnoverCount && (
        <p className="mt-3 text-caption text-ink-2">
          A tabela mostra as {formatInteger(turnover.length)} variações que mais venderam, de{' '}
          {formatInteger(turnoverCount)}.
        </p>
      )}
    </Collapsible>
  );
}

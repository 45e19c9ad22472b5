/*
 * Shows how much money is tied up in stock that doesn't sell, with two of the items. The figures
 * come from the idle part of the coverage report, read with the same parameters as in
 * CoverageCell. Idle chooses between the figures and a text for when nothing is idle, and needs
 * the status counts to word that text.
 */
import { piecesLabel, type StockCoverageReport, sumOf } from '@torvi/contracts';
import { useMoney } from '#core/money/useMoney.ts';
import { useCoverage, useIntelligenceStockParams } from '../../api/analyses.ts';
import { intelligenceHref } from '../../tabs.ts';
import { AnalysisCell } from './AnalysisCell.tsx';

export function IdleStockCell() {
  const [params] = useIntelligenceStockParams();
  const coverage = useCoverage(params);
  // Undefined until the report is there, so the subtitle starts without a number of days.
  const idle = coverage.data?.idle;
  return (
    <AnalysisCell
      title="Capital parado"
      subtitle={idle ? `Sem venda há ${idle.days} dias` : 'Estoque sem venda'}
      to={intelligenceHref('estoque', { filtro: 'parados' })}
      cta="Ver peças paradas"
      query={coverage}
    >
      {(report) => <Idle {...report} />}
    </AnalysisCell>
  );
}

function Idle({ idle, counts }: Pick<StockCoverageReport, 'idle' | 'counts'>) {
  const money = useMoney();
  const { units, costCents, valueCents, days, items } = idle;
  // No idle units can mean that everything sells or that there is nothing in stock, and the two
  // need different texts.
  if (units <= 0) {
    // The sum covers every status. Counts of 0, 0, 4, 9 and 1 add up to 14, so the text says that
    // nothing is idle; a sum of 0 says that there is nothing to analyse.
    const hasStock = sumOf(Object.values(counts), (count) => count) > 0;
    return (
      <p className="text-pretty text-ink-2">
        {hasStock
          ? `Nenhuma peça parada. Tudo o que tem estoque vendeu nos últimos ${days} dias ou chegou há pouco.`
          : 'Ainda sem peças em estoque para analisar.'}
      </p>
    );
  }
  // Null means an unknown cost, whereas 0 is a known one and is shown as an amount. Without a cost
  // the number of pieces becomes the main figure, and the line below gives just the value at the
  // sale price.
  const knowsCost = costCents !== null;
  // The first two items are shown in the report's order. The key falls back to productId for an
  // item without a variant.
  return (
    <>
      <p className="font-figures font-semibold text-figure-kpi tabular-nums">
        {knowsCost ? money(costCents) : piecesLabel(units)}
      </p>
      <p className="text-pretty text-ink-2">
        {knowsCost && `no custo, em ${piecesLabel(units)} · `}
        {money(valueCents)} pelo preço de venda
      </p>
      <ul className="mt-2 divide-y divide-line">
        {items.slice(0, 2).map(({ productId, variantId, label, stock, unit }) => (
          <li key={variantId ?? productId} className="flex justify-between gap-3 py-1.5">
            <span className="cut">{label}</span>
            <span className="shrink-0 tabular-nums">{piecesLabel(stock, unit)}</span>
          </li>
        ))}
      </ul>
    </>
  );
}

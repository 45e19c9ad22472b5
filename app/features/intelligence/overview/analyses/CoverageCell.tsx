/*
 * Summarises for how long the stock will last, as a sentence, a bar and a legend with one count
 * per status. CoverageCell loads the report and leaves the loading and error states to
 * AnalysisCell, which calls Counts once there is data. The counts also determine the link at the
 * bottom, so its text and filter match the sentence above it.
 */
import {
  type CoverageStatus,
  countLabel,
  coverageStatuses,
  coverageStatusMeta,
  formatInteger,
} from '@torvi/contracts';
import { Swatch } from '#features/statistics/shared/ChartLegend.tsx';
import { useCoverage, useIntelligenceStockParams } from '../../api/analyses.ts';
import { CoverageCountsBar } from '../../shared/CoverageCountsBar.tsx';
import { coverageStatusStyles, urgentCount } from '../../shared/coverageStatuses.ts';
import { AnalysisCell } from './AnalysisCell.tsx';
import { coverageLink } from './coverageLink.ts';

export function CoverageCell() {
  // These are the stock parameters that IdleStockCell uses too, not the period chosen in the
  // overview.
  const [params] = useIntelligenceStockParams();
  const coverage = useCoverage(params);
  return (
    <AnalysisCell
      title="Cobertura de estoque"
      subtitle="Quantos dias cada peça aguenta"
      {...coverageLink(coverage.data?.counts)}
      query={coverage}
    >
      {({ counts }) => <Counts counts={counts} />}
    </AnalysisCell>
  );
}

function Counts({ counts }: { counts: Record<CoverageStatus, number> }) {
  // coverageLink bases its choice on the same function. If this is above 0, the link offers what
  // to restock; if it is 0, the link opens the stock without a filter.
  const urgent = urgentCount(counts);
  // All counts being 0 means that no variant is tracked. This has to be checked first, since
  // urgent is 0 in that case too and the text below would claim that nothing is running out.
  if (coverageStatuses.every((status) => counts[status] === 0)) {
    return (
      <p className="text-pretty text-ink-2">
        Ainda não há peças com controle de estoque para prever. Ligue o controle no cadastro do
        produto.
      </p>
    );
  }
  // With 0 in ruptura and critico, and 4, 9 and 1 in the other statuses, the sentence says that
  // nothing runs out, and the legend still lists all five statuses, including the zeros.
  return (
    <div className="grid gap-3">
      <p className="text-pretty">
        {urgent > 0 ? (
          <>
            <b className="font-semibold text-danger">
              {countLabel(urgent, 'variação', 'variações')}
            </b>{' '}
            em ruptura ou acabando em até 7 dias
          </>
        ) : (
          'Nada acaba nos próximos 7 dias.'
        )}
      </p>
      <CoverageCountsBar counts={counts} />
      <ul className="flex flex-wrap gap-x-3.5 gap-y-1 text-caption text-ink-2">
        {coverageStatuses.map((status) => (
          <li key={status} className="flex items-center gap-1.5">
            <Swatch shape="dot" color={coverageStatusStyles[status].color} />
            {coverageStatusMeta[status].label}
            <b className="font-semibold text-ink tabular-nums">{formatInteger(counts[status])}</b>
          </li>
        ))}
      </ul>
    </div>
  );
}

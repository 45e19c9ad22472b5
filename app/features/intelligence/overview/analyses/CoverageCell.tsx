import {
  type CoverageStatus,
  countLabel,
  coverageStatuses,
  coverageStatusMeta,
} from '@torvi/contracts';
import { Swatch } from '#features/statistics/shared/ChartLegend.tsx';
import { SegmentedBar } from '#features/statistics/shared/SegmentedBar.tsx';
import { useCoverage, useStockCoverageParams } from '../../api/analyses.ts';
import { coverageStatusStyles } from '../../shared/coverageStatuses.ts';
import { AnalysisCell } from './AnalysisCell.tsx';
import { coverageLink, urgentCount } from './coverageLink.ts';

export function CoverageCell() {
  const [params] = useStockCoverageParams();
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
  const statuses = coverageStatuses.map((status) => ({
    label: coverageStatusMeta[status].label,
    value: counts[status],
    color: coverageStatusStyles[status].color,
  }));
  const urgent = urgentCount(counts);
  if (statuses.every(({ value }) => value === 0)) {
    return (
      <p className="text-pretty text-ink-2">
        Ainda não há peças com controle de estoque para prever. Ligue o controle no cadastro do
        produto.
      </p>
    );
  }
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
      <SegmentedBar label="Variações por situação" segments={statuses} />
      <ul className="flex flex-wrap gap-x-3.5 gap-y-1 text-caption text-ink-2">
        {statuses.map(({ label, value, color }) => (
          <li key={label} className="flex items-center gap-1.5">
            <Swatch shape="dot" color={color} /> {label}{' '}
            <b className="font-semibold text-ink tabular-nums">{value}</b>
          </li>
        ))}
      </ul>
    </div>
  );
}

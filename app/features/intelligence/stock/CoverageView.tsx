import type { StockCoverageParams, StockCoverageReport } from '@torvi/contracts';
import { buttonClasses, Card, EmptyState, IlloBoxes } from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import type { BuyList } from '#features/stock/shared/useBuyList.ts';
import { AdjustCoverageSheet } from './AdjustCoverageSheet.tsx';
import { CoverageList } from './CoverageList.tsx';
import { CoverageSummaryCard } from './CoverageSummaryCard.tsx';
import { type CoverageFilter, countOf, usualFilter } from './stockFilter.ts';

interface CoverageViewProps {
  report: StockCoverageReport;
  /** Absent until one is chosen. */
  filter: CoverageFilter | undefined;
  /** Null for the one that the list begins with. */
  onFilter: (filter: CoverageFilter | null) => void;
  planning: StockCoverageParams;
  onPlanning: (planning: StockCoverageParams) => void;
  /** Null for members who may not buy. */
  list: BuyList | null;
}

/** For how many days each thing lasts, and what to buy again. */
export function CoverageView({
  report,
  filter,
  onFilter,
  planning,
  onPlanning,
  list,
}: CoverageViewProps) {
  const [isAdjusting, setAdjusting] = useState(false);
  const usual = usualFilter(report.counts);
  const chosen = filter ?? usual;
  const choose = (value: CoverageFilter) => onFilter(value === usual ? null : value);

  if (countOf(report.counts, 'todas') === 0) return <NothingCounted />;
  return (
    <>
      <CoverageSummaryCard
        report={report}
        filter={chosen}
        onFilter={choose}
        onAdjust={() => setAdjusting(true)}
      />
      <CoverageList
        // Another filter begins at its first rows.
        key={chosen}
        report={report}
        filter={chosen}
        onShowAll={() => choose('todas')}
        list={list}
      />
      <AdjustCoverageSheet
        open={isAdjusting}
        onOpenChange={setAdjusting}
        params={planning}
        onSave={onPlanning}
      />
    </>
  );
}

const NothingCounted = () => (
  <Card>
    <EmptyState
      compact
      illustration={<IlloBoxes />}
      title="Nada para prever ainda"
      description="A cobertura aparece para os produtos com controle de estoque que tiveram venda ou têm peças na loja. Ligue o controle de estoque no cadastro de cada produto."
      actions={
        <Link
          to={withQuery(paths.products, { aba: 'estoque' })}
          className={buttonClasses({ variant: 'outline' })}
        >
          Ver o estoque dos produtos
        </Link>
      }
    />
  </Card>
);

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
  /** Filter that the user has chosen. Undefined: the default filter applies. */
  filter: CoverageFilter | undefined;
  /** Called with the chosen filter. Null: the default filter. */
  onFilter: (filter: CoverageFilter | null) => void;
  planning: StockCoverageParams;
  onPlanning: (planning: StockCoverageParams) => void;
  /** Variants selected for a purchase. Null: the user has no permission for purchases. */
  list: BuyList | null;
}

/** Shows for how many days the stock of each variant will last, and what to buy. */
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
        // Remounts the list when the filter changes, so that it begins with its first rows again.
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

import { useMatrix } from '../api/analyses.ts';
import { AnalysisToolbar } from '../shared/AnalysisToolbar.tsx';
import { PeriodSelect } from '../shared/PeriodSelect.tsx';
import { useIntelligenceParams } from '../useIntelligenceParams.ts';
import { Advice } from './Advice.tsx';
import { Analyses } from './Analyses.tsx';
import { FirstSalesCard } from './FirstSalesCard.tsx';
import { HighlightsSection } from './HighlightsSection.tsx';

/** What the analyses have found, what to do about it, and the way into each. */
export function OverviewTab() {
  const { days, setDays } = useIntelligenceParams();
  const { data: matrix } = useMatrix(days);
  const hasNoSales = matrix?.items.length === 0 && matrix.waiting.length === 0;
  return (
    <div className="grid grid-cols-1 gap-6">
      <AnalysisToolbar info={matrix}>
        <PeriodSelect value={days} onChange={setDays} />
      </AnalysisToolbar>
      {hasNoSales && <FirstSalesCard days={matrix.days} />}
      <HighlightsSection />
      <Advice chargesPercent={matrix?.chargesPercent} hasNoSales={hasNoSales} />
      <Analyses days={days} />
    </div>
  );
}

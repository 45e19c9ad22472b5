/*
 * Puts the overview tab together from the period in the URL parameters and the matrix for that
 * period. The toolbar stays in place in every state, so the period can be changed while the rest
 * loads. A single skeleton stands in for the sections until none of the four queries is on its
 * first read. FirstSalesCard depends on the matrix alone, so it can appear above the skeleton.
 */
import { ReportSkeleton } from '@torvi/ui';
import { isFirstRead } from '#core/query/isFirstRead.ts';
import { useAiSummary } from '../api/aiSummary.ts';
import { useAlerts } from '../api/alerts.ts';
import { useMatrix } from '../api/analyses.ts';
import { useHighlights } from '../api/highlights.ts';
import { AnalysisToolbar } from '../shared/AnalysisToolbar.tsx';
import { PeriodSelect } from '../shared/PeriodSelect.tsx';
import { useIntelligenceParams } from '../useIntelligenceParams.ts';
import { Advice } from './Advice.tsx';
import { Analyses } from './Analyses.tsx';
import { FirstSalesCard } from './FirstSalesCard.tsx';
import { HighlightsSection } from './HighlightsSection.tsx';

/** Shows the main findings, recommendations, and a short version of each analysis. */
export function OverviewTab() {
  const { days, setDays } = useIntelligenceParams();
  // The whole query result is kept, because isFirstRead needs it as well as the data.
  const read = useMatrix(days);
  const { data: matrix } = read;
  // All sections appear together, so that the content doesn't move while the user is reading.
  const isLoading = [read, useHighlights(), useAiSummary(), useAlerts()].some(isFirstRead);
  // False while the matrix is undefined, so neither loading nor failure shows the first-sales
  // card. One product in waiting is enough to make it false too. As a const condition it also
  // narrows matrix, which allows the spread below.
  const hasNoSales = matrix?.items.length === 0 && matrix.waiting.length === 0;
  return (
    <div className="grid grid-cols-1 gap-6">
      <AnalysisToolbar info={matrix}>
        <PeriodSelect value={days} onChange={setDays} />
      </AnalysisToolbar>
      {hasNoSales && <FirstSalesCard {...matrix} />}
      {isLoading ? (
        <ReportSkeleton tiles={0} />
      ) : (
        <>
          <HighlightsSection />
          <Advice chargesPercent={matrix?.chargesPercent} hasNoSales={hasNoSales} />
          <Analyses days={days} />
        </>
      )}
    </div>
  );
}

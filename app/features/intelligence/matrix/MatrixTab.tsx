/*
 * Loads the matrix for the chosen period and arranges the filter chips, chart, class lists,
 * waiting list and rules around one filter. That filter lives in the address, so the chips, the
 * chart and the "show all" button change it through the same function and stay in step.
 */
import { useMatrix } from '../api/analyses.ts';
import { AnalysisTab } from '../shared/AnalysisTab.tsx';
import { PeriodSelect } from '../shared/PeriodSelect.tsx';
import { useIntelligenceParams } from '../useIntelligenceParams.ts';
import { MatrixCard, NothingJudged } from './MatrixCard.tsx';
import { MatrixClasses } from './MatrixClasses.tsx';
import { MatrixFilterChips } from './MatrixFilterChips.tsx';
import { MatrixRules } from './MatrixRules.tsx';
import { MatrixWaitingList } from './MatrixWaitingList.tsx';
import { type MatrixFilter, parseMatrixClass } from './matrixFilter.ts';

/** Shows which products sell well, which have a high margin, and what to do with each. */
export function MatrixTab() {
  const { params, update, days, setDays } = useIntelligenceParams();
  // Can be a class, "aguardando" or undefined for no filter.
  const filter = parseMatrixClass(params.get('classe'));
  const isWaiting = filter === 'aguardando';
  // The chart and the class lists know only real classes, so the waiting filter is kept from them.
  const selected = isWaiting ? undefined : filter;

  /** Filters by a class. Choosing the current class again removes the filter. */
  const choose = (value: MatrixFilter | undefined) =>
    update({ classe: value === undefined || value === filter ? null : value });

  // The waiting list has the filter as its key. It reads `startsOpen` only when mounted, so
  // without the key, choosing "aguardando" would not open a list that is already on the page. The
  // list is hidden while a class is chosen.
  return (
    <AnalysisTab
      query={useMatrix(days)}
      chart
      controls={<PeriodSelect value={days} onChange={setDays} />}
    >
      {(matrix) => (
        <>
          <MatrixFilterChips matrix={matrix} value={filter} onChange={choose} />
          {matrix.cutoffs.eligibleCount === 0 ? (
            <NothingJudged matrix={matrix} />
          ) : (
            !isWaiting && <MatrixCard matrix={matrix} selected={selected} onPick={choose} />
          )}
          {!isWaiting && (
            <MatrixClasses
              matrix={matrix}
              selected={selected}
              onShowAll={() => choose(undefined)}
            />
          )}
          {!selected && <MatrixWaitingList key={filter} matrix={matrix} startsOpen={isWaiting} />}
          <MatrixRules matrix={matrix} />
        </>
      )}
    </AnalysisTab>
  );
}

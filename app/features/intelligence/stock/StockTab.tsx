/*
 * Connects the URL, the coverage report and the buy list, and shows one of two views of the same
 * report. The `filtro` parameter selects both the view and the status filter, so each change goes
 * through `update` and comes back as a new `filter`. The buy list is held here, above both views,
 * because the coverage list and the purchase bar share it.
 */
import { SegmentedControl } from '@torvi/ui';
import { usePermission } from '#core/session/usePermission.ts';
import { truncatedStatus } from '#features/stock/shared/suggestions.ts';
import { useBuyList } from '#features/stock/shared/useBuyList.ts';
import { useCoverage, useIntelligenceStockParams } from '../api/analyses.ts';
import { AnalysisTab } from '../shared/AnalysisTab.tsx';
import { useIntelligenceParams } from '../useIntelligenceParams.ts';
import { CoverageView } from './CoverageView.tsx';
import { IdleCapitalView } from './IdleCapitalView.tsx';
import { PurchaseBar } from './PurchaseBar.tsx';
import { parseStockFilter } from './stockFilter.ts';

const views = [
  { value: 'cobertura', label: 'Cobertura' },
  { value: 'parados', label: 'Capital parado' },
] as const;

/** Shows which variants run out and should be bought again, or which products don't sell. */
export function StockTab() {
  const { params, update } = useIntelligenceParams();
  const [planning, setPlanning] = useIntelligenceStockParams();
  // Undefined for a missing or unknown name. `CoverageView` then applies its default filter.
  const filter = parseStockFilter(params.get('filtro'));
  const most = useCoverage(planning);
  // Depends on the query above. Until `most.data` arrives, the second argument is undefined, so
  // both calls ask for the same; afterwards it follows from that first report and the filter.
  const coverage = useCoverage(planning, most.data && truncatedStatus(most.data, filter));
  const buys = usePermission('purchases.manage');
  // Called even without the permission, because hooks can't be conditional; `buys` decides below
  // whether the list is used. Before the report arrives, it gets no items.
  const list = useBuyList(coverage.data?.items ?? []);
  const isIdle = filter === 'parados';

  return (
    <>
      <AnalysisTab
        query={coverage}
        controls={
          <SegmentedControl
            aria-label="Visão do estoque"
            size="sm"
            options={views}
            value={isIdle ? 'parados' : 'cobertura'}
            onChange={(view) => update({ filtro: view === 'parados' ? view : null })}
          />
        }
      >
        {(report) =>
          isIdle ? (
            <IdleCapitalView idle={report.idle} />
          ) : (
            <CoverageView
              report={report}
              filter={filter}
              onFilter={(value) => update({ filtro: value })}
              planning={planning}
              onPlanning={setPlanning}
              list={buys ? list : null}
            />
          )
        }
      </AnalysisTab>
      {buys && !isIdle && list.chosen.length > 0 && (
        <PurchaseBar list={list} forecast={{ planning, refetch: coverage.refetch }} />
      )}
    </>
  );
}

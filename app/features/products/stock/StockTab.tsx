/*
 * Puts the stock tab together and owns its state: the filters and whether the filter sheet is
 * open. The same filters object feeds the query, the toolbar, the list and the sheet, so a change
 * in one place reaches the others on the next render. The totals bar gets no filters.
 */
import { countLabel } from '@torvi/contracts';
import { BottomSpacer } from '@torvi/ui';
import { useState } from 'react';
import { useStockItems } from '../api/stock.ts';
import { FoundStock } from './FoundStock.tsx';
import { StockFilterSheet } from './StockFilterSheet.tsx';
import { StockToolbar } from './StockToolbar.tsx';
import { StockTotalsBar } from './StockTotalsBar.tsx';
import { useStockFilters } from './useStockFilters.ts';

/** Lists the stock of each variant, with the total value of the stock. */
export function StockTab() {
  const filters = useStockFilters();
  const [filtersOpen, setFiltersOpen] = useState(false);
  // An empty search becomes undefined, so the query gets no search term instead of an empty one.
  const list = useStockItems({
    q: filters.search || undefined,
    filter: filters.status,
    sort: filters.sort,
  });

  // Without data, the count is a loading text while the request is pending and false after it has
  // failed.
  return (
    <div className="grid grid-cols-1 gap-3 lg:px-6 lg:py-4">
      <StockToolbar
        filters={filters}
        count={
          list.data
            ? countLabel(list.data.total, 'item', 'itens')
            : list.isPending && 'Carregando...'
        }
        onOpenFilters={() => setFiltersOpen(true)}
      />
      <FoundStock list={list} filters={filters} />
      <BottomSpacer />
      <StockTotalsBar />
      <StockFilterSheet open={filtersOpen} onOpenChange={setFiltersOpen} filters={filters} />
    </div>
  );
}

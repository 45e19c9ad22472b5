import { useClearSearchParams } from '#core/navigation/useClearSearchParams.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import {
  type StockSort,
  type StockStatusFilter,
  stockSortOptions,
  stockStatusFilters,
} from './stockFilters.ts';

const statuses = stockStatusFilters.map(({ value }) => value);
const sorts = stockSortOptions.map(({ value }) => value);

/**
 * Returns search, filter and sort order of the stock list. All are kept in the URL, so that other screens can link to
 * them.
 */
export function useStockFilters() {
  const { text, setText, search, clear: clearSearch } = useSearchText();
  const [status, setStatus] = useSearchParamState<StockStatusFilter>('situacao', 'all', statuses);
  const [sort, setSort] = useSearchParamState<StockSort>('ordenar', 'name', sorts);
  const clear = useClearSearchParams();

  const chips = [
    status !== 'all' && { name: 'situacao', label: labelOf(stockStatusFilters, status) },
    sort !== 'name' && { name: 'ordenar', label: labelOf(stockSortOptions, sort) },
  ].filter((chip) => chip !== false);

  return {
    text,
    setText,
    search,
    status,
    setStatus,
    sort,
    setSort,
    /**
     * Chosen filter and sort order, to be shown as labels that the user can remove. Default values have no label.
     * `name`: query parameter in the URL.
     */
    chips,
    clearChips: () => clear('situacao', 'ordenar'),
    removeChip: (name: string) => clear(name),
    /** Clears search and filter, but keeps the sort order. */
    widen: () => clearSearch('situacao'),
  };
}

export type StockFilterState = ReturnType<typeof useStockFilters>;

function labelOf<Value>(options: readonly { value: Value; label: string }[], value: Value): string {
  return options.find((option) => option.value === value)?.label ?? '';
}

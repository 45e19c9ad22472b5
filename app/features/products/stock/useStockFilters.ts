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

/** What the stock is narrowed down to. It lives in the address, so that other screens can link to it. */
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
    /** What differs from the plain list, each with its name in the address. */
    chips,
    clearChips: () => clear('situacao', 'ordenar'),
    removeChip: (name: string) => clear(name),
    /** Shows more again, in the same order. */
    widen: () => clearSearch('situacao'),
  };
}

export type StockFilterState = ReturnType<typeof useStockFilters>;

function labelOf<Value>(options: readonly { value: Value; label: string }[], value: Value): string {
  return options.find((option) => option.value === value)?.label ?? '';
}

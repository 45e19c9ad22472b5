import { useClearSearchParams } from '#core/navigation/useClearSearchParams.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import { usePermission } from '#core/session/usePermission.ts';
import {
  type MissingDataKey,
  missingDataFilters,
  type ProductSort,
  productSortOptions,
} from './itemFilters.ts';

const sorts = productSortOptions.map((option) => option.value);
const missingKeys: (MissingDataKey | '')[] = ['sem-custo', 'sem-foto'];

/**
 * Returns search, filters and sort order of the product list. All are kept in the URL, so that other screens can link
 * to them.
 */
export function useItemFilters() {
  const canViewCost = usePermission('products.view_cost');
  const { text, setText, search, clear } = useSearchText();
  const [categoryId, setCategoryId] = useSearchParamState<string>('categoria', '');
  const [sort, setSort] = useSearchParamState<ProductSort>('ordem', 'name', sorts);
  const [missingKey] = useSearchParamState('filtro', '', missingKeys);
  const removeFromAddress = useClearSearchParams();

  const isMissingKnown = missingKey !== '' && (missingKey !== 'sem-custo' || canViewCost);
  const missing = isMissingKnown ? missingDataFilters[missingKey] : undefined;

  return {
    text,
    setText,
    search,
    /** Clears the search at once, without the debounce that typing has. */
    clearSearch: () => clear(),
    categoryId,
    setCategoryId,
    sort,
    setSort,
    missing,
    clearMissing: () => removeFromAddress('filtro'),
    clear: () => clear('categoria', 'filtro'),
    query: {
      q: search || undefined,
      categoryId: categoryId || undefined,
      sort,
      missing: missing?.missing,
    },
  };
}

export type ItemFilters = ReturnType<typeof useItemFilters>;

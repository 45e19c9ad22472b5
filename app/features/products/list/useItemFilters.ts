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

/** What the list of products is asked for. All of it lives in the address, so that it can be linked. */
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
    /** For the box that was emptied at one press: nobody types on, so the list need not wait. */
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

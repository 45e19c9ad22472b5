/*
 * Puts together the tab with the products: search, categories, notice and list. One `filters`
 * object drives them all: the controls change it, and its `query` decides what is loaded.
 */
import { useProductList } from '../api/products.ts';
import { CatalogShortcutButton } from '../shared/CatalogShortcutButton.tsx';
import { CategoryPills } from './CategoryPills.tsx';
import { FoundProducts } from './FoundProducts.tsx';
import { ItemsToolbar } from './ItemsToolbar.tsx';
import { MissingDataNotice } from './MissingDataNotice.tsx';
import { useItemFilters } from './useItemFilters.ts';

export function ProductItemsTab({ onQuickCreate }: { onQuickCreate: () => void }) {
  const filters = useItemFilters();
  // Loaded here rather than in `FoundProducts`, because the notice needs the total too. Sharing
  // one result keeps its number in line with the list.
  const list = useProductList(filters.query);
  return (
    <div className="grid grid-cols-1 gap-2.5 max-lg:pb-20 lg:gap-4 lg:px-6 lg:py-4">
      <ItemsToolbar filters={filters} onQuickCreate={onQuickCreate} />
      <CategoryPills value={filters.categoryId} onChange={filters.setCategoryId} />
      {filters.missing && (
        <MissingDataNotice
          filter={filters.missing}
          found={list.data?.total ?? 0}
          onRemove={filters.clearMissing}
        />
      )}
      <FoundProducts list={list} filters={filters} />
      <CatalogShortcutButton />
    </div>
  );
}

/*
 * Shows the loaded products as a table on desktop and as a list elsewhere. `ReadList` receives the
 * query result and calls the function below with the items, or is given `NothingFound` for an
 * empty result. Permissions and actions are gathered here once and handed down, so the rows don't
 * each have to look them up.
 */
import { countLabel } from '@torvi/contracts';
import { useIsDesktop } from '@torvi/ui';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useToggleFavorite } from '../api/favorites.ts';
import type { useProductList } from '../api/products.ts';
import { useDeleteProduct } from '../api/useDeleteProduct.ts';
import { NothingFound } from './NothingFound.tsx';
import { ProductList } from './ProductList.tsx';
import { ProductTable } from './ProductTable.tsx';
import { useDuplicateProduct } from './useDuplicateProduct.ts';
import type { ItemFilters } from './useItemFilters.ts';

interface FoundProductsProps {
  list: ReturnType<typeof useProductList>;
  filters: ItemFilters;
}

export function FoundProducts({ list, filters }: FoundProductsProps) {
  'use memo';
  const isDesktop = useIsDesktop();
  const canManage = usePermission('products.manage');
  const canViewCost = usePermission('products.view_cost');
  // Only the function is passed on. The rows are memoised, and a callback that changed on each
  // render would make them all render again.
  const { mutate: toggleFavorite } = useToggleFavorite();
  const duplicate = useDuplicateProduct();
  const remove = useDeleteProduct();
  // Placeholder data may belong to the previous filters, and its total with it. So the count waits
  // for the real data and for the last page.
  const isComplete = !list.hasNextPage && !list.isPlaceholderData;
  // The count appears from 9 products on; up to 8 it is left out.
  const total = list.data?.total ?? 0;

  return (
    <ReadList list={list} what="os produtos" bleed empty={<NothingFound filters={filters} />}>
      {(items) => (
        <>
          {isDesktop ? (
            <ProductTable
              items={items}
              canManage={canManage}
              canViewCost={canViewCost}
              onToggleFavorite={toggleFavorite}
              onDuplicate={duplicate}
              onDelete={remove}
            />
          ) : (
            <ProductList items={items} canManage={canManage} onToggleFavorite={toggleFavorite} />
          )}
          {isComplete && total > 8 && (
            <p className="pt-4 text-center text-caption text-ink-3">
              {countLabel(total, 'produto', 'produtos')}
            </p>
          )}
        </>
      )}
    </ReadList>
  );
}

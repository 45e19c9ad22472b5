import { countLabel } from '@torvi/contracts';
import { Card, ListSkeleton, useDebouncedValue, useIsDesktop } from '@torvi/ui';
import { LoadError } from '#core/page/LoadError.tsx';
import { LoadMore } from '#core/page/LoadMore.tsx';
import { nextPageOf } from '#core/query/usePagedQuery.ts';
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
  const { mutate: toggleFavorite } = useToggleFavorite();
  const duplicate = useDuplicateProduct();
  const remove = useDeleteProduct();
  // The rows of the last search stay meanwhile. Most answers come before this needs to be said.
  const wasWaiting = useDebouncedValue(list.isPlaceholderData, 400);
  const isSlow = list.isPlaceholderData && wasWaiting;

  if (list.isPending) {
    return (
      <Card className="max-lg:rounded-none max-lg:border-x-0">
        <ListSkeleton rows={8} />
      </Card>
    );
  }
  if (list.isLoadingError) {
    return (
      <div className="max-lg:px-3">
        <LoadError
          title="Não foi possível carregar os produtos"
          error={list.error}
          onRetry={list.refetch}
        />
      </div>
    );
  }

  const { items, total } = list.data;
  if (items.length === 0) return <NothingFound filters={filters} />;

  const isComplete = !list.hasNextPage && !list.isPlaceholderData;
  return (
    <div aria-busy={list.isPlaceholderData} className={isSlow ? 'opacity-60' : undefined}>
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
      <LoadMore {...nextPageOf(list)} />
      {isComplete && total > 8 && (
        <p className="pt-4 text-center text-caption text-ink-3">
          {countLabel(total, 'produto', 'produtos')}
        </p>
      )}
    </div>
  );
}

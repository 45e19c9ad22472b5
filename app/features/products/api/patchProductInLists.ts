import type { InfiniteData, QueryClient } from '@tanstack/react-query';
import type { PagedList, ProductListItem } from '@torvi/contracts';
import { productKeys } from './keys.ts';

type ProductPages = InfiniteData<PagedList<ProductListItem>>;

/** Changes one product in every list that is in the cache, or takes it out by returning null. */
export function patchProductInLists(
  cache: QueryClient,
  productId: string,
  update: (row: ProductListItem) => ProductListItem | null,
) {
  cache.setQueriesData<ProductPages>({ queryKey: productKeys.productLists }, (list) => {
    if (!list) return list;

    let removed = 0;
    const pages = list.pages.map((page) => ({
      ...page,
      items: page.items.flatMap((row) => {
        const next = row.id === productId ? update(row) : row;
        if (next === null) removed += 1;
        return next ?? [];
      }),
    }));
    return {
      ...list,
      pages: pages.map((page) => ({ ...page, total: Math.max(0, page.total - removed) })),
    };
  });
}

import type { InfiniteData, QueryClient } from '@tanstack/react-query';
import type { PagedList, ProductListItem } from '@torvi/contracts';
import { productKeys } from './keys.ts';

type ProductPages = InfiniteData<PagedList<ProductListItem>>;

/** Changes a product in all cached lists. If `update` returns null, the product is removed from them. */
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

/** Removes a product from all cached lists. Returns a function that puts it back in its old position. */
export function removeProductFromLists(cache: QueryClient, productId: string): () => void {
  const before = cache.getQueriesData<ProductPages>({ queryKey: productKeys.productLists });
  patchProductInLists(cache, productId, () => null);

  return () => {
    for (const [key, list] of before) {
      cache.setQueryData<ProductPages>(key, (now) => now && list && withRow(now, list, productId));
    }
  };
}

/** Inserts the product where it was in `before`, unless the list has been loaded again and already contains it. */
function withRow(now: ProductPages, before: ProductPages, productId: string): ProductPages {
  const isHere = (row: ProductListItem) => row.id === productId;
  const pageAt = before.pages.findIndex(({ items }) => items.some(isHere));
  const items = before.pages[pageAt]?.items ?? [];
  const row = items.find(isHere);
  if (!row || now.pages.some((page) => page.items.some(isHere))) return now;

  return {
    ...now,
    pages: now.pages.map((page, index) => ({
      ...page,
      total: page.total + 1,
      items: index === pageAt ? page.items.toSpliced(items.indexOf(row), 0, row) : page.items,
    })),
  };
}

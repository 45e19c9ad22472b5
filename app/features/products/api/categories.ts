import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type { ProductCategory } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { keptOnDevice } from '#core/query/queryClient.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { productKeys } from './keys.ts';

type CategoryChange = Partial<Pick<ProductCategory, 'name' | 'showInCatalog'>>;

/** Loads the categories in the order in which the point of sale and the catalogue show them. */
export function useCategories(enabled = true) {
  return useQuery({
    queryKey: productKeys.categories,
    queryFn: () => api.get<ProductCategory[]>('/categories'),
    staleTime: 60_000,
    enabled,
    ...keptOnDevice,
  });
}

/** Sorts the categories by a list of ids. Categories whose id isn't in the list come last. */
export function categoriesInOrder(
  categories: readonly ProductCategory[],
  ids: readonly string[],
): ProductCategory[] {
  const ranks = new Map(ids.map((id, place) => [id, place]));
  const rankOf = ({ id }: ProductCategory) => ranks.get(id) ?? ids.length;
  return [...categories]
    .sort((a, b) => rankOf(a) - rankOf(b))
    .map((category, sortOrder) => ({ ...category, sortOrder }));
}

export function useCategoryMutations() {
  const cache = useQueryClient();

  function patchCached(patch: (categories: ProductCategory[]) => ProductCategory[]) {
    cache.setQueryData<ProductCategory[]>(productKeys.categories, (list) => list && patch(list));
  }
  function patchOne(id: string, change: CategoryChange) {
    patchCached((list) => list.map((each) => (each.id === id ? { ...each, ...change } : each)));
  }
  const meta = { changes: changedBy.product };

  const create = useExclusiveMutation({
    mutationFn: (name: string) => api.post<ProductCategory>('/categories', { name }),
    onSuccess: (category) => patchCached((list) => [...list, category]),
    meta,
  });

  /** Changes a category on screen at once, and restores it if the request fails. */
  const update = useMutation({
    mutationFn: ({ id, ...change }: CategoryChange & { id: string }) =>
      api.patch<void>(apiPath`/categories/${id}`, change),
    onMutate: async ({ id, ...change }) => {
      await cache.cancelQueries({ queryKey: productKeys.categories });
      const before = cache
        .getQueryData<ProductCategory[]>(productKeys.categories)
        ?.find((category) => category.id === id);
      patchOne(id, change);
      return before;
    },
    onError: (_error, _change, before) => {
      if (before) patchOne(before.id, before);
    },
    meta,
  });

  const remove = useMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/categories/${id}`),
    onSuccess: (_answer, id) => patchCached((list) => list.filter((each) => each.id !== id)),
    meta,
  });

  const arrange = (ids: readonly string[]) => patchCached((list) => categoriesInOrder(list, ids));

  /** Saves the positions of the categories. Takes the ids of all categories in their new sequence. */
  const reorder = useMutation({
    // Requests with the same `scope` run one after another, so the latest sequence is saved last.
    scope: { id: 'category-order' },
    mutationFn: (ids: readonly string[]) =>
      api.put<void>('/categories/reorder', { ids }, { once: true }),
    onMutate: (ids) => {
      const before = cache.getQueryData<ProductCategory[]>(productKeys.categories);
      arrange(ids);
      return before?.map(({ id }) => id);
    },
    // If the list was loaded again during the request, it may still have the old sequence.
    onSuccess: (_answer, ids) => arrange(ids),
    onError: (_error, _ids, before) => before && arrange(before),
    meta,
  });

  return { create, update, remove, reorder };
}

import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  FinanceCategory,
  FinanceCategoryChange,
  FinanceCategoryInput,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { financeKeys } from './keys.ts';

export function useFinanceCategories(enabled = true) {
  return useQuery({
    queryKey: financeKeys.categories,
    queryFn: ({ signal }) => api.get<FinanceCategory[]>('/finance/categories', {}, { signal }),
    enabled,
    staleTime: 5 * 60_000,
  });
}

const changes = changedBy.finance;

export function useFinanceCategoryMutations() {
  const cache = useQueryClient();
  return {
    create: useExclusiveMutation({
      mutationFn: (category: FinanceCategoryInput) =>
        api.post<FinanceCategory>('/finance/categories', category),
      // The new category is added to the cached list at once, since the form that created the category also selects it.
      onSuccess: (category) =>
        cache.setQueryData<FinanceCategory[]>(financeKeys.categories, (list = []) => [
          ...list.filter(({ id }) => id !== category.id),
          category,
        ]),
      meta: { changes },
    }),
    update: useExclusiveMutation({
      mutationFn: ({ id, input }: { id: string; input: FinanceCategoryChange }) =>
        api.patch<FinanceCategory>(apiPath`/finance/categories/${id}`, input),
      meta: { changes },
    }),
    remove: useMutation({
      mutationFn: (id: string) => api.del<void>(apiPath`/finance/categories/${id}`),
      meta: { changes },
    }),
  };
}

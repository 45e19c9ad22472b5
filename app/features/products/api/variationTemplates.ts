import { useMutation, useQuery } from '@tanstack/react-query';
import type { VariationTemplate } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { productKeys } from './keys.ts';

export function useVariationTemplates(enabled = true) {
  return useQuery({
    queryKey: productKeys.templates,
    queryFn: () => api.get<VariationTemplate[]>('/variation-templates'),
    staleTime: 300_000,
    enabled,
  });
}

export function useVariationTemplateMutations() {
  const meta = { changes: changedBy.product };

  /** A template without an id is a new one. */
  const save = useExclusiveMutation({
    mutationFn: ({ id, name, values }: Omit<VariationTemplate, 'id'> & { id?: string }) => {
      const template = { name: name.trim(), values };
      return id
        ? api.patch<void>(apiPath`/variation-templates/${id}`, template)
        : api.post<void>('/variation-templates', template);
    },
    meta,
  });
  const remove = useMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/variation-templates/${id}`),
    meta,
  });

  return { save, remove };
}

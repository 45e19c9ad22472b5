import { useMutation, useQuery } from '@tanstack/react-query';
import type { VariationTemplate } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { saveMerged } from '#core/api/saveMerged.ts';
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

type TemplateRequest = Omit<VariationTemplate, 'id'>;

interface TemplateChange {
  id: string;
  /**
   * Returns the fields to send. `stored`: the template as it is on the server now. The template's list of values is
   * always saved as a whole, so the new list must include values that other users have added.
   */
  changesOn: (stored: VariationTemplate | undefined) => Partial<TemplateRequest>;
}

export function useVariationTemplateMutations() {
  const meta = { changes: changedBy.product };

  const create = useExclusiveMutation({
    mutationFn: (template: TemplateRequest) => api.post<void>('/variation-templates', template),
    meta,
  });
  const update = useExclusiveMutation({
    mutationFn: ({ id, changesOn }: TemplateChange) =>
      saveMerged('/variation-templates', (templates: VariationTemplate[], seen) => {
        const stored = templates.find((template) => template.id === id);
        return api.patch<void>(apiPath`/variation-templates/${id}`, changesOn(stored), { seen });
      }),
    meta,
  });
  const remove = useMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/variation-templates/${id}`),
    meta,
  });

  return { create, update, remove };
}

import { useMutation, useQueryClient } from '@tanstack/react-query';
import type { Company } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api, type RequestOptions } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { applyCompany } from '#core/session/sessionCache.ts';

/** Returns a function that changes the store's record or settings. All screens then show the updated store. */
export function useChangeCompany() {
  const client = useQueryClient();
  return async function change(
    path: string,
    changes: object,
    options?: RequestOptions,
  ): Promise<Company> {
    const stored = await api.patch<Company>(path, changes, options);
    await applyCompany(client, stored);
    return stored;
  };
}

export function useUploadLogo() {
  const client = useQueryClient();
  const { company } = useMe();
  return useMutation({
    async mutationFn(file: File) {
      const { url } = await api.upload<{ url: string }>('/company/logo', file);
      const stored = await api
        .get<Company>('/company')
        .catch((): Company => ({ ...company, logoUrl: url }));
      await applyCompany(client, stored);
    },
    onSuccess: () => toast.success('Logo atualizada!'),
    meta: { changes: changedBy.company },
  });
}

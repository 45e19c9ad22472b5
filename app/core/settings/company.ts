import { useMutation, useQueryClient } from '@tanstack/react-query';
import type { Company } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { holds, sendAndCheck } from '#core/api/sendAndCheck.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { applyCompany, meQuery } from '#core/session/sessionCache.ts';

/**
 * Changes fields of the store's record, or of the part of it that `recordIn` names, and answers the store as it
 * is now.
 */
export function useChangeCompany() {
  const client = useQueryClient();

  return async function change(
    path: string,
    changes: object,
    recordIn: (company: Company) => object,
  ): Promise<Company> {
    const openStore = client.getQueryData(meQuery.queryKey)?.company;
    const stored = await sendAndCheck(
      () => api.patch<Company>(path, changes),
      async () => {
        const company = (await client.fetchQuery({ ...meQuery, staleTime: 0 }))?.company;
        const isHere = company?.id === openStore?.id;
        return company && isHere && holds(recordIn(company), changes) ? company : undefined;
      },
    );
    await applyCompany(client, stored);
    return stored;
  };
}

/** Stores a picture as the store's logo. */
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

import { useQueryClient } from '@tanstack/react-query';
import type { Company } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { holds, sendAndCheck } from '#core/api/sendAndCheck.ts';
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

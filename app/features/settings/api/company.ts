import { useQueryClient } from '@tanstack/react-query';
import type { Company } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { isRefusal } from '#core/api/errors.ts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { applyCompany, meQuery } from '#core/session/sessionCache.ts';

/**
 * Changes fields of the store's record, or of the part of it that `recordIn` names, and answers the store as it
 * is now. When the answer gets lost, the store itself tells whether the changes have arrived.
 */
export function useChangeCompany() {
  const client = useQueryClient();

  return async function change<Changes extends object>(
    path: string,
    changes: Changes,
    recordIn: (company: Company) => object,
  ): Promise<Company> {
    const openStoreId = client.getQueryData(meQuery.queryKey)?.company?.id;
    try {
      const stored = await api.patch<Company>(path, changes);
      await applyCompany(client, stored);
      return stored;
    } catch (failure) {
      if (isRefusal(failure)) throw failure;
      const me = await client.fetchQuery({ ...meQuery, staleTime: 0 }).catch(() => null);
      const company = me?.company;
      if (company?.id !== openStoreId || !company || !holds(recordIn(company), changes))
        throw failure;
      return company;
    }
  };
}

const holds = (record: object, changes: object) => deepEqual({ ...record, ...changes }, record);

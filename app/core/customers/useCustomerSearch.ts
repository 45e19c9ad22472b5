import { type QueryFunctionContext, queryOptions, useQuery } from '@tanstack/react-query';
import type { Customer, CustomerListQuery, PagedList } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { isRefusal } from '#core/api/errors.ts';
import { isServerSilent, responseTimeoutMs } from '#core/api/sendRequest.ts';
import { keptOnDevice } from '#core/query/queryClient.ts';
import { isFoundOffline } from './search.ts';

interface SearchOptions {
  enabled: boolean;
  /** Order and number of the customers shown while the search is empty. Absent: the latest buyers. */
  first?: Pick<CustomerListQuery, 'sort' | 'pageSize'>;
}

const lastBuyers = { sort: 'last_purchase', pageSize: 25 } as const;

const keyOf = (query: CustomerListQuery) => ['customers', 'picker', query];

function searchQuery(query: CustomerListQuery) {
  async function find({ client, signal }: QueryFunctionContext): Promise<PagedList<Customer>> {
    const known = client.getQueryData<PagedList<Customer>>(keyOf(lastBuyers));
    const items = known?.items.filter((customer) => isFoundOffline(customer, query.q ?? '')) ?? [];
    const mayDoWithout = query.q !== undefined && items.length > 0;
    const maxSilenceMs = mayDoWithout || isServerSilent() ? 5_000 : responseTimeoutMs;
    try {
      return await api.get<PagedList<Customer>>('/customers', query, {
        signal,
        maxSilenceMs,
      });
    } catch (failure) {
      // If no customer on the device matches, the search fails. An empty result could be wrong, because the device has
      // only the latest buyers.
      if (isRefusal(failure) || !mayDoWithout) throw failure;
      return { items, total: items.length, page: 1, pageSize: items.length };
    }
  }
  return queryOptions({
    queryKey: keyOf(query),
    queryFn: find,
    staleTime: 30_000,
    ...(query === lastBuyers && keptOnDevice),
  });
}

/** Query for the latest buyers. The device keeps them, and searches among them while the server can't be reached. */
export const lastBuyersQuery = searchQuery(lastBuyers);

/**
 * Returns the query for customers that match a text. If the text is empty, returns the query for the latest buyers, or
 * for the customers that `first` selects.
 */
export function customersQuery(text: string, first: SearchOptions['first'] = lastBuyers) {
  const q = text.trim();
  return searchQuery(q ? { q, ...first, sort: 'name' } : first);
}

export function useCustomerSearch(text: string, { enabled, first }: SearchOptions) {
  return useQuery({ ...customersQuery(text, first), enabled });
}

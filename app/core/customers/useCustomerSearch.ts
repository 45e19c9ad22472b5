import { useQuery } from '@tanstack/react-query';
import type { Customer, CustomerListQuery, PagedList } from '@torvi/contracts';
import { api } from '#core/api/client.ts';

interface SearchOptions {
  enabled: boolean;
  /** Who is offered while no text is typed. */
  first?: Pick<CustomerListQuery, 'sort' | 'pageSize'>;
}

const lastBuyers = { sort: 'last_purchase', pageSize: 25 } as const;

/** The customers that a typed text finds; without one, those who bought last. */
export function useCustomerSearch(text: string, { enabled, first = lastBuyers }: SearchOptions) {
  const q = text.trim();
  const query: CustomerListQuery = q ? { q, ...first, sort: 'name' } : first;
  return useQuery({
    queryKey: ['customers', 'picker', query],
    queryFn: ({ signal }) => api.get<PagedList<Customer>>('/customers', query, { signal }),
    enabled,
    staleTime: 30_000,
  });
}

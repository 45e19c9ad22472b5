import { useQuery } from '@tanstack/react-query';
import type { Customer, CustomerListQuery, PagedList } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { customerKeys } from './keys.ts';

/** The customers that a typed text finds; without one, those who bought last. */
export function useCustomerSearch(text: string, enabled: boolean) {
  const q = text.trim();
  const query: CustomerListQuery = {
    ...(q && { q }),
    pageSize: 25,
    sort: q ? 'name' : 'last_purchase',
  };
  return useQuery({
    queryKey: customerKeys.picker(q),
    queryFn: ({ signal }) => api.get<PagedList<Customer>>('/customers', query, { signal }),
    enabled,
    staleTime: 30_000,
  });
}

import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import {
  type ContactsImportInput,
  type ContactsImportReply,
  type Customer,
  type CustomerBirthday,
  type CustomerChangeInput,
  type CustomerInput,
  type CustomerListQuery,
  maxSearchLength,
  type OrderListItem,
  type PagedList,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { saveMerged } from '#core/api/saveMerged.ts';
import { apiPath } from '#core/api/url.ts';
import { mergeThreeWay } from '#core/form/mergeThreeWay.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { customerKeys } from './keys.ts';

type CustomerFilters = Pick<CustomerListQuery, 'q' | 'filter' | 'sort'>;

export function useCustomerList({ q, ...choice }: CustomerFilters, enabled = true) {
  // If the user types only spaces, the text is ignored, so that the cached list of all customers is used.
  const text = q?.trim();
  const filters = { ...choice, ...(text && { q: text }) };
  return usePagedQuery<Customer>({
    queryKey: customerKeys.list(filters),
    path: '/customers',
    filters,
    pageSize: 30,
    enabled,
    keepsPrevious: true,
  });
}

/** Loads the number of customers, regardless of search and filters. */
export function useCustomerCount() {
  return useQuery({
    queryKey: customerKeys.count,
    queryFn: async () => {
      const { total } = await api.get<PagedList<Customer>>('/customers', { pageSize: 1 });
      return total;
    },
    staleTime: 30_000,
  });
}

/** Loads the number of customers that match the search text, regardless of filters. */
export function useMatchCount(search: string) {
  return useQuery({
    queryKey: customerKeys.matchCount(search),
    queryFn: async ({ signal }) => {
      const query = { q: search.slice(0, maxSearchLength), pageSize: 1 };
      return (await api.get<PagedList<Customer>>('/customers', query, { signal })).total;
    },
    enabled: search !== '',
  });
}

export function useCustomerBirthdays(month: number, enabled = true) {
  return useQuery({
    queryKey: customerKeys.birthdays(month),
    queryFn: ({ signal }) =>
      api.get<CustomerBirthday[]>('/customers/birthdays', { month }, { signal }),
    enabled,
  });
}

/** Loads a customer. Without an id, no request is sent. */
export function useCustomer(id: string | undefined) {
  return useQuery({
    queryKey: customerKeys.detail(id ?? ''),
    queryFn: ({ signal }) => api.get<Customer>(apiPath`/customers/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

export function useCustomerOrders(id: string) {
  return usePagedQuery<OrderListItem>({
    queryKey: customerKeys.orders(id),
    path: apiPath`/customers/${id}/orders`,
    pageSize: 20,
  });
}

/** Returns the cache entry for a customer from a server response, which saves loading the customer again. */
export const customerCacheEntry = (customer: Customer) =>
  [customerKeys.detail(customer.id), customer] as const;

/** Creates a customer. With `saved`, changes that customer instead. */
export function useSaveCustomer(saved?: Customer) {
  return useMutation({
    mutationFn(customer: CustomerInput | CustomerChangeInput) {
      if (!saved) return api.post<Customer>('/customers', customer);
      const path = apiPath`/customers/${saved.id}`;
      const { tags } = customer;
      if (!tags) return api.patch<Customer>(path, customer);
      // The tags are sent as a whole list, so it must include what a colleague has changed in it.
      return saveMerged(path, (stored: Customer, seen) => {
        const merged = mergeThreeWay<{ tags: string[] }>({ tags }, saved, stored);
        return api.patch<Customer>(path, { ...customer, tags: merged.tags }, { seen });
      });
    },
    meta: { changes: changedBy.customer, record: customerCacheEntry },
  });
}

export function useDeleteCustomer() {
  const cache = useQueryClient();
  return useMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/customers/${id}`),
    onSuccess: (_reply, id) => cache.removeQueries({ queryKey: customerKeys.detail(id) }),
    meta: { changes: changedBy.customer },
  });
}

export function useImportContacts() {
  return useMutation({
    mutationFn: (contacts: ContactsImportInput['contacts']) =>
      api.post<ContactsImportReply>('/customers/import', { contacts, skipDuplicates: true }),
    meta: { changes: changedBy.customer },
  });
}

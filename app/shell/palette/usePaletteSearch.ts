import { keepPreviousData, useQuery } from '@tanstack/react-query';
import type { Customer, OrderListItem, PagedList, ProductListItem } from '@torvi/contracts';
import { useDebouncedValue } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { usePermission } from '#core/session/usePermission.ts';

/** Records that the server has found, with the text of that search. */
export interface Found<Item> {
  query: string;
  items: Item[];
}

/** Searches the server for products, customers and orders whenever the user stops typing for a moment. */
export function usePaletteSearch(typed: string) {
  const query = useDebouncedValue(typed, 250);
  const isWanted = typed.length >= 2;
  const enabled = isWanted && query.length >= 2;
  const maySeeOrders = usePermission(['orders.manage', 'sales.create'], 'any');

  const products = useLookup<ProductListItem>('products', query, { enabled, staleTime: 30_000 });
  const customers = useLookup<Customer>('customers', query, { enabled, staleTime: 30_000 });
  const orders = useLookup<OrderListItem>('orders', query, {
    enabled: enabled && maySeeOrders,
    staleTime: 15_000,
  });

  const lookups = [products, customers, orders];
  return {
    products: products.data,
    customers: customers.data,
    orders: orders.data,
    isSearching: isWanted && (query !== typed || lookups.some(({ isFetching }) => isFetching)),
    error: lookups.find(({ error }) => error)?.error,
  };
}

/**
 * Searches one kind of record. The previous results stay while new ones load; the palette filters them by the typed
 * text.
 */
function useLookup<Item>(
  area: 'products' | 'customers' | 'orders',
  query: string,
  options: { enabled: boolean; staleTime: number },
) {
  const { data, error, isFetching } = useQuery({
    queryKey: ['palette', area, query],
    queryFn: async ({ signal }): Promise<Found<Item>> => {
      const wanted = { q: query, pageSize: 5 };
      const { items } = await api.get<PagedList<Item>>(`/${area}`, wanted, {
        signal,
        silent: true,
      });
      return { query, items };
    },
    ...options,
    placeholderData: keepPreviousData,
  });
  return options.enabled ? { data, error, isFetching } : nothingAsked;
}

const nothingAsked = { data: undefined, error: null, isFetching: false };

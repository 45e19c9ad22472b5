import { keepPreviousData, useQuery } from '@tanstack/react-query';
import type { Customer, OrderListItem, PagedList, ProductListItem } from '@torvi/contracts';
import { useDebouncedValue } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { usePermission } from '#core/session/usePermission.ts';

/** Records, with the text that the server found them by. */
export interface Found<Item> {
  query: string;
  items: Item[];
}

/** Asks the server for what the typed text may name, each time the typing pauses. */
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

/** What the last letters found stays while the next ones are looked up: the palette narrows it down. */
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

import {
  keepPreviousData,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import {
  type Company,
  type GeocodeStoreResult,
  normalizeCep,
  type PagedList,
  type ProductListItem,
  type ShippingReferenceTable,
  type ShippingSimulateRequest,
  type ShippingSimulation,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { productKeys } from '#features/products/api/keys.ts';

const shipping = ['shipping'] as const;
const shippingKeys = {
  table: [...shipping, 'table'] as const,
  origin: (address: readonly unknown[]) => [...shipping, 'origin', ...address] as const,
  simulations: [...shipping, 'simulate'] as const,
  simulation: (request: ShippingSimulateRequest | null) =>
    [...shippingKeys.simulations, request] as const,
};

const simulate = (request: ShippingSimulateRequest, signal: AbortSignal) =>
  api.post<ShippingSimulation>('/shipping/simulate', request, { silent: true, signal, once: true });

/** Calculates the price of every delivery method for a customer's postal code. Null: no request is sent. */
export function useShippingSimulation(
  request: ShippingSimulateRequest | null,
  { keepsPrevious = false } = {},
) {
  return useQuery({
    queryKey: shippingKeys.simulation(request),
    queryFn: request ? ({ signal }) => simulate(request, signal) : skipToken,
    staleTime: 60_000,
    retry: false,
    ...(keepsPrevious && { placeholderData: keepPreviousData }),
  });
}

/** Searches products by name or code for a simulated parcel. Needs at least two characters. */
export function useParcelProductSearch(q: string) {
  return useQuery({
    queryKey: [...productKeys.products, 'shipping-sim', q],
    queryFn: ({ signal }) =>
      api.get<PagedList<ProductListItem>>(
        '/products',
        { q, pageSize: 6, sort: 'name' },
        { signal },
      ),
    enabled: q.length >= 2,
    staleTime: 30_000,
    placeholderData: keepPreviousData,
  });
}

/** Loads the store's location on the map, which the server determines from the saved postal address. */
export function useShippingOrigin(company: Company, enabled: boolean) {
  const { zipCode, street, number, city, state } = company;
  const cep = normalizeCep(zipCode);
  return useQuery({
    queryKey: shippingKeys.origin([cep, street, number, city, state]),
    queryFn: async ({ signal }) =>
      (await simulate({ zipCode: cep ?? '', subtotalCents: 0 }, signal)).origin,
    enabled: enabled && cep !== null,
    staleTime: 10 * 60_000,
    retry: false,
  });
}

/**
 * Asks the server to locate the store again. Cached simulations are discarded, since their distances started at the old
 * location.
 */
export function useGeocodeStore() {
  const client = useQueryClient();
  return useMutation({
    mutationFn: () => api.post<GeocodeStoreResult>('/shipping/geocode-store', { force: true }),
    onSuccess() {
      client.removeQueries({ queryKey: shippingKeys.simulations, type: 'inactive' });
      void client.invalidateQueries({ queryKey: shipping });
    },
  });
}

const tableQuery = queryOptions({
  queryKey: shippingKeys.table,
  queryFn: ({ signal }) => api.get<ShippingReferenceTable>('/shipping/table', {}, { signal }),
  staleTime: 30 * 60_000,
});

/** Loads the postal price table on which estimates are based. */
export const useShippingTable = (enabled: boolean) => useQuery({ ...tableQuery, enabled });

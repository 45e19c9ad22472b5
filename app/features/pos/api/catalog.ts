import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import type { CodeMatch, PosProduct, ProductCategory } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { keptOnDevice } from '#core/query/queryClient.ts';
import { firstRowsOf, withDeviceCache } from '#core/session/withDeviceCache.ts';
import { productKeys } from '#features/products/api/keys.ts';
import { reuseUnchangedProducts } from '../catalog/reuseUnchangedProducts.ts';
import { subtractWaitingSales } from '../catalog/subtractWaitingSales.ts';
import { useWaitingSales } from '../outbox/useOutboxStore.ts';

const posProductsKey = [...productKeys.products, 'pos'];

/** Everything the shop sells, whole: searched on the device, also without a connection. */
export const posProductsQuery = queryOptions({
  queryKey: posProductsKey,
  queryFn: withDeviceCache(async ({ client }) => {
    const products = await api.get<PosProduct[]>('/products/pos');
    return reuseUnchangedProducts(client.getQueryData(posProductsKey) ?? [], products);
  }),
  structuralSharing: false,
  staleTime: 60_000,
  gcTime: keptOnDevice.gcTime,
});

/** The entry of the products area, which is asked for less often at the counter. */
export const posCategoriesQuery = queryOptions({
  queryKey: productKeys.categories,
  queryFn: () => api.get<ProductCategory[]>('/categories'),
  staleTime: 5 * 60_000,
  ...keptOnDevice,
});

/** Right after a start, only the first ones for a moment: a placeholder of the list. */
export function usePosProducts() {
  'use memo';
  const client = useQueryClient();
  const waiting = useWaitingSales();
  return useQuery({
    ...posProductsQuery,
    placeholderData: () => firstProducts(client),
    select: (products) => subtractWaitingSales(products, waiting),
  });
}

/** Waits for the whole list where only its first products are there yet. */
export async function allPosProducts(client: QueryClient): Promise<readonly PosProduct[]> {
  const isOnDevice = firstProducts(client) !== undefined;
  return isOnDevice ? client.ensureQueryData(posProductsQuery).catch(() => []) : [];
}

const firstProducts = (client: QueryClient) => firstRowsOf<PosProduct>(client, posProductsKey);

export const usePosCategories = () => useQuery(posCategoriesQuery);

/** Asks the server for a code that the device does not know. Rejects when it does not either, or takes too long. */
export function lookupProductByCode(code: string): Promise<CodeMatch> {
  return api.get('/products/lookup', { code }, { silent: true, patienceMs: 5_000 });
}

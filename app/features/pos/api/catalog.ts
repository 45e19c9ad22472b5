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

/** All products for sale in one list, which is kept on the device so that searching also works offline. */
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

/**
 * Product categories. They share their cache entry with the product pages, but are refetched less often: at most every
 * 5 minutes.
 */
export const posCategoriesQuery = queryOptions({
  queryKey: productKeys.categories,
  queryFn: () => api.get<ProductCategory[]>('/categories'),
  staleTime: 5 * 60_000,
  ...keptOnDevice,
});

/**
 * Returns the products for sale, with the stock reduced by sales that aren't sent yet. Right after the app starts,
 * `data` holds only the first products, as a placeholder.
 */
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

/**
 * Returns the complete product list, waiting for it if necessary. Empty: no list is saved on this device, or loading
 * failed.
 */
export async function posProductsOnDevice(client: QueryClient): Promise<readonly PosProduct[]> {
  const isOnDevice = firstProducts(client) !== undefined;
  return isOnDevice ? client.ensureQueryData(posProductsQuery).catch(() => []) : [];
}

const firstProducts = (client: QueryClient) => firstRowsOf<PosProduct>(client, posProductsKey);

export const usePosCategories = () => useQuery(posCategoriesQuery);

/**
 * Looks up a code on the server, for products that this device doesn't know yet. Rejects if the server doesn't know the
 * code either, or doesn't answer within 5 seconds.
 */
export function lookupProductByCode(code: string): Promise<CodeMatch> {
  return api.get('/products/lookup', { code }, { silent: true, maxSilenceMs: 5_000 });
}

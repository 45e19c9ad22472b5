import { queryOptions, useQuery } from '@tanstack/react-query';
import type { CodeMatch, PosProduct, ProductCategory } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { keptOnDevice } from '#core/query/queryClient.ts';
import { productKeys } from '#features/products/api/keys.ts';
import { keepUnchanged } from '../catalog/keepUnchanged.ts';

const posProductsKey = [...productKeys.products, 'pos'];

/** Everything the shop sells, whole: searched on the device, also without a connection. */
export const posProductsQuery = queryOptions({
  queryKey: posProductsKey,
  async queryFn({ client }) {
    const products = await api.get<PosProduct[]>('/products/pos');
    return keepUnchanged(client.getQueryData(posProductsKey) ?? [], products);
  },
  structuralSharing: false,
  staleTime: 60_000,
  ...keptOnDevice,
});

/** The entry of the products area, which is asked for less often at the counter. */
export const posCategoriesQuery = queryOptions({
  queryKey: productKeys.categories,
  queryFn: () => api.get<ProductCategory[]>('/categories'),
  staleTime: 5 * 60_000,
  ...keptOnDevice,
});

export const usePosProducts = () => useQuery(posProductsQuery);
export const usePosCategories = () => useQuery(posCategoriesQuery);

/** Asks the server for a code that the device does not know. Rejects when it does not either. */
export function lookupProductByCode(code: string): Promise<CodeMatch> {
  return api.get('/products/lookup', { code }, { silent: true });
}

import { type QueryClient, useQuery } from '@tanstack/react-query';
import type {
  InputOf,
  PagedList,
  Product,
  ProductChangeInput,
  ProductCreateInput,
  ProductImportResult,
  ProductListItem,
  productImportRowSchema,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { type ProductFilters, productKeys } from './keys.ts';

export function useProductList(filters: ProductFilters, enabled = true) {
  return usePagedQuery<ProductListItem>({
    queryKey: productKeys.productList(filters),
    path: '/products',
    filters,
    pageSize: 30,
    enabled,
    keepsPrevious: true,
  });
}

/** How many products the shop has. */
export function useProductCount() {
  return useQuery({
    queryKey: productKeys.productCount,
    queryFn: async () => {
      const { total } = await api.get<PagedList<ProductListItem>>('/products', { pageSize: 1 });
      return total;
    },
  });
}

/**
 * Whether a product, other than that with the id, has codes that begin like this. Some that only have it in their
 * name count too. Without a connection none is known of.
 */
export async function isCodePrefixTaken(
  start: string,
  ownId: string | undefined,
): Promise<boolean> {
  const asked = { q: start, pageSize: 2 };
  const found = api.get<PagedList<ProductListItem>>('/products', asked, { patienceMs: 5_000 });
  return found.then(
    ({ items }) => items.some(({ id }) => id !== ownId),
    () => false,
  );
}

/** Without an id nothing is asked. */
export function useProduct(id: string | undefined) {
  return useQuery({
    queryKey: productKeys.product(id ?? ''),
    queryFn: ({ signal }) => api.get<Product>(apiPath`/products/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

/** Returns the product as it is stored, for a save that depends on it. */
export const fetchProductForSave = (id: string) =>
  api.getForSave<Product>(apiPath`/products/${id}`);

export function useCreateProduct() {
  return useExclusiveMutation({
    mutationFn: (product: ProductCreateInput) => api.post<Product>('/products', product),
    meta: { changes: changedBy.product },
  });
}

/** Changes a product. `prepare` gives the fields to change, after a look at the server if need be. */
export function useUpdateProduct(id: string) {
  return useExclusiveMutation({
    mutationFn: async (prepare: () => Promise<ProductChangeInput>) => {
      return api.patch<Product>(apiPath`/products/${id}`, await prepare());
    },
    meta: {
      changes: changedBy.product,
      record: (product: Product) => [productKeys.product(id), product] as const,
    },
  });
}

/** Resolves with the copy; the caller shows a failure. */
export async function duplicateProduct(cache: QueryClient, productId: string): Promise<Product> {
  const copying = api.post<Product>(apiPath`/products/${productId}/duplicate`);
  copying.then(
    () => refreshAfterWrite(cache, changedBy.product),
    (failure) => refreshAfterWrite(cache, changedBy.product, { failure }),
  );
  return copying;
}

type ProductImport = InputOf<typeof productImportRowSchema>;

/** Sends a batch of a spreadsheet. Call `refreshAfterWrite` after the last one, also when one fails. */
export const importProducts = (rows: ProductImport[]) =>
  api.post<ProductImportResult>('/products/import', { rows });

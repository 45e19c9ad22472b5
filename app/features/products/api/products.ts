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
import { saveMerged } from '#core/api/saveMerged.ts';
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
 * Tells whether another product has a code that begins with `start`. Also returns true if only the other product's name
 * matches, because the server searches both. Returns false if the server can't be reached.
 */
export async function isCodePrefixTaken(
  start: string,
  ownId: string | undefined,
): Promise<boolean> {
  const asked = { q: start, pageSize: 2 };
  const found = api.get<PagedList<ProductListItem>>('/products', asked, { maxSilenceMs: 5_000 });
  return found.then(
    ({ items, isSimilar }) => !isSimilar && items.some(({ id }) => id !== ownId),
    () => false,
  );
}

/** Loads a product. Undefined id: nothing is loaded. */
export function useProduct(id: string | undefined) {
  return useQuery({
    queryKey: productKeys.product(id ?? ''),
    queryFn: ({ signal }) => api.get<Product>(apiPath`/products/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

export function useCreateProduct() {
  return useExclusiveMutation({
    mutationFn: (product: ProductCreateInput) => api.post<Product>('/products', product),
    meta: { changes: changedBy.product },
  });
}

/** Saves changes to a product. `prepare` receives the product as it is stored now, and returns the fields to change. */
export function useUpdateProduct(id: string) {
  return useExclusiveMutation({
    mutationFn(prepare: (stored: Product) => ProductChangeInput) {
      const path = apiPath`/products/${id}`;
      return saveMerged(path, (stored: Product, seen) =>
        api.patch<Product>(path, prepare(stored), { seen }),
      );
    },
    meta: {
      changes: changedBy.product,
      record: (product: Product) => [productKeys.product(id), product] as const,
    },
  });
}

/** Duplicates a product and returns the copy. Failures are thrown: the caller shows the message. */
export async function duplicateProduct(cache: QueryClient, productId: string): Promise<Product> {
  const copying = api.post<Product>(apiPath`/products/${productId}/duplicate`);
  copying.then(
    () => refreshAfterWrite(cache, changedBy.product),
    (failure) => refreshAfterWrite(cache, changedBy.product, { failure }),
  );
  return copying;
}

type ProductImport = InputOf<typeof productImportRowSchema>;

/** Sends one batch of imported rows. Call `refreshAfterWrite` after the last batch, also if a batch fails. */
export const importProducts = (rows: ProductImport[]) =>
  api.post<ProductImportResult>('/products/import', { rows });

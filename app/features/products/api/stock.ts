import { skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  OrderedPieces,
  Product,
  StockItem,
  StockMovement,
  StockMovementInput,
  StockSummary,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { productKeys, type StockFilters } from './keys.ts';

/** Returns an id for a stock item. Each variant of a product is a separate item. */
export const idOfItem = ({ productId, variantId }: StockItem) => `${productId}/${variantId ?? ''}`;

/** Loads the stock list, in which each variant is a separate item. */
export function useStockItems(filters: StockFilters, enabled = true) {
  return usePagedQuery({
    queryKey: productKeys.stockItems(filters),
    path: '/stock/items',
    filters,
    pageSize: 50,
    idOf: idOfItem,
    enabled,
    keepsPrevious: true,
  });
}

export function useStockSummary(enabled = true) {
  return useQuery({
    queryKey: productKeys.stockSummary,
    queryFn: () => api.get<StockSummary>('/stock/summary'),
    enabled,
  });
}

/** Loads the stock movements of a product or of one variant, newest first. Undefined product id: nothing is loaded. */
export function useProductMovements(productId: string | undefined, variantId: string | null) {
  return usePagedQuery<StockMovement>({
    queryKey: productKeys.movements(productId ?? '', variantId),
    path: apiPath`/products/${productId ?? ''}/stock-movements`,
    filters: { variantId },
    pageSize: 30,
    enabled: Boolean(productId),
  });
}

/**
 * Loads the pieces that are still on the shelf, but already belong to orders. The product's stock doesn't include them.
 * Undefined id: nothing is loaded.
 */
export function useReservedPieces(productId: string | undefined) {
  return useQuery({
    queryKey: productKeys.orderedPieces(productId ?? ''),
    queryFn: productId
      ? ({ signal }) =>
          api.get<OrderedPieces[]>(apiPath`/products/${productId}/ordered-pieces`, {}, { signal })
      : skipToken,
  });
}

/** Stock movement that a user enters by hand. */
export interface StockMove extends StockMovementInput {
  productId: string;
  /** Stock that the user saw before typing the new one (`useSeenValues`). Only adjustments need it. */
  seenBalance: number;
  /** Stock after the movement, as shown to the user before sending. */
  expected: number;
}

/** Books a stock movement. `onMoved` is called even if the sheet has been closed meanwhile. */
export function useMoveStock(onMoved: (balance: number, move: StockMove) => void) {
  return useExclusiveMutation({
    mutationFn: ({ productId, seenBalance, expected, ...movement }: StockMove) => {
      const { type, variantId } = movement;
      const stockField = variantId ? `variants.${variantId}.stock` : 'stock';
      return api.post<{ balance: number }>(
        apiPath`/products/${productId}/stock-movements`,
        movement,
        // An adjustment replaces the stock, and with it a sale or delivery that the user hasn't seen.
        type === 'adjustment'
          ? { seen: { [apiPath`/products/${productId}`]: { [stockField]: seenBalance } } }
          : {},
      );
    },
    onSuccess: ({ balance }, move) => onMoved(balance, move),
    meta: { changes: changedBy.product },
  });
}

export type StockSettings = Pick<Product, 'manageStock' | 'minStock'>;

/**
 * Saves whether a product has stock control, and its minimum stock. Absent fields and the stock itself don't change.
 */
export function useSaveStockSettings() {
  const cache = useQueryClient();
  return useMutation({
    mutationFn: ({ productId, ...changes }: Partial<StockSettings> & { productId: string }) =>
      api.patch<StockSettings>(apiPath`/products/${productId}/stock-settings`, changes),
    onSuccess: ({ manageStock, minStock }, { productId }) => {
      cache.setQueryData<Product>(
        productKeys.product(productId),
        (product) => product && { ...product, manageStock, minStock },
      );
    },
    meta: { changes: changedBy.product },
  });
}

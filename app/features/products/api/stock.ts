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

/** Every variant is an item of its own. */
export const idOfItem = ({ productId, variantId }: StockItem) => `${productId}/${variantId ?? ''}`;

/** What is on the shelf: every variant by itself. */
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

/** Of the whole shop. */
export function useStockSummary(enabled = true) {
  return useQuery({
    queryKey: productKeys.stockSummary,
    queryFn: () => api.get<StockSummary>('/stock/summary'),
    enabled,
  });
}

/** The history of a product, or of one of its variants; the newest first. Without an id nothing is asked. */
export function useProductMovements(productId: string | undefined, variantId: string | null) {
  return usePagedQuery<StockMovement>({
    queryKey: productKeys.movements(productId ?? '', variantId),
    path: apiPath`/products/${productId ?? ''}/stock-movements`,
    filters: { variantId },
    pageSize: 30,
    enabled: Boolean(productId),
  });
}

/** What lies on the shelf beside the balance of a product, for orders. Without an id nothing is asked. */
export function useOrderedPieces(productId: string | undefined) {
  return useQuery({
    queryKey: productKeys.orderedPieces(productId ?? ''),
    queryFn: productId
      ? ({ signal }) =>
          api.get<OrderedPieces[]>(apiPath`/products/${productId}/ordered-pieces`, {}, { signal })
      : skipToken,
  });
}

/** A movement made by hand. */
export interface StockMove extends StockMovementInput {
  productId: string;
  /** The balance that the user was shown beforehand. */
  expected: number;
}

/** `onMoved` also hears of it when the sheet that asked has closed. */
export function useMoveStock(onMoved: (balance: number, move: StockMove) => void) {
  return useExclusiveMutation({
    mutationFn: ({ productId, expected, ...movement }: StockMove) =>
      api.post<{ balance: number }>(apiPath`/products/${productId}/stock-movements`, movement),
    onSuccess: ({ balance }, move) => onMoved(balance, move),
    meta: { changes: changedBy.product },
  });
}

export type StockSettings = Pick<Product, 'manageStock' | 'minStock'>;

/** Whether the stock of a product is counted, and when to warn. The balances stay, and so does what is not sent. */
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

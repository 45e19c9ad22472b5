import { useQueryClient } from '@tanstack/react-query';
import type { ApplyPricesRequest } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { purchaseKeys } from './keys.ts';

/**
 * Sets new sale prices for the goods of a purchase. The mutation stays pending until the new prices are loaded.
 * Otherwise, the old prices would appear again for a moment.
 */
export function useApplyPurchasePrices(purchaseId: string) {
  const cache = useQueryClient();
  return useExclusiveMutation({
    mutationFn: (prices: ApplyPricesRequest) =>
      api.post<{ updated: number }>(apiPath`/purchases/${purchaseId}/apply-prices`, prices),
    onSettled: () => cache.invalidateQueries({ queryKey: purchaseKeys.pricePreview(purchaseId) }),
    meta: { changes: changedBy.product },
  });
}

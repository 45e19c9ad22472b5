import { useQueryClient } from '@tanstack/react-query';
import type { PurchaseReceiveRequest, PurchaseReceiveResult } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { isChangedMeanwhile } from '#core/api/seenValues.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { purchaseKeys } from './keys.ts';

/** Quantities that were already received, by the id of the item. */
export type ReceivedQuantities = Readonly<Record<string, number>>;

interface Receipt extends PurchaseReceiveRequest {
  /** Items that the server must not change if a colleague has received another part of them meanwhile. */
  receivedAtInput: ReceivedQuantities;
}

export function useReceivePurchase(id: string) {
  const cache = useQueryClient();
  return useExclusiveMutation({
    mutationFn: ({ receivedAtInput, ...receipt }: Receipt) => {
      const values = Object.entries(receivedAtInput).map(([itemId, quantity]) => [
        `items.${itemId}.receivedQty`,
        quantity,
      ]);
      return api.post<PurchaseReceiveResult>(apiPath`/purchases/${id}/receive`, receipt, {
        seen: { [apiPath`/purchases/${id}`]: Object.fromEntries(values) },
      });
    },
    // The totals to send depend on what the colleague has received, so the user can't repeat the receipt before that is
    // on the screen.
    onError: async (failure) => {
      if (isChangedMeanwhile(failure)) {
        await cache.refetchQueries({ queryKey: purchaseKeys.detail(id), exact: true });
      }
    },
    meta: {
      changes: changedBy.purchase,
      alsoWhenRefused: true,
      record: ({ purchase }: PurchaseReceiveResult) => [purchaseKeys.detail(id), purchase] as const,
    },
  });
}

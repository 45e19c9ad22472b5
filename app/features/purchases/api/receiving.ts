import type { Purchase, PurchaseReceiveRequest, PurchaseReceiveResult } from '@torvi/contracts';
import { api, type RequestOptions } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { purchaseKeys } from './keys.ts';

export function useReceivePurchase({ id, items }: Purchase) {
  /**
   * Names what the user saw of partly received items: a colleague may have received another part of them. The total of
   * a completely received item is right in any case.
   */
  function seenParts(receipt: PurchaseReceiveRequest): RequestOptions {
    const total = new Map(receipt.items?.map((item) => [item.itemId, item.receivedQty]));
    const parts = items.filter((item) => {
      const arrived = total.get(item.id) ?? 0;
      return arrived > item.receivedQty && arrived < item.quantity;
    });
    const values = parts.map((item) => [`items.${item.id}.receivedQty`, item.receivedQty]);
    return { seen: { [apiPath`/purchases/${id}`]: Object.fromEntries(values) } };
  }

  return useExclusiveMutation({
    mutationFn: (receipt: PurchaseReceiveRequest) =>
      api.post<PurchaseReceiveResult>(
        apiPath`/purchases/${id}/receive`,
        receipt,
        seenParts(receipt),
      ),
    meta: {
      changes: changedBy.purchase,
      alsoWhenRefused: true,
      record: ({ purchase }: PurchaseReceiveResult) => [purchaseKeys.detail(id), purchase] as const,
    },
  });
}

import type { PurchaseReceiveRequest, PurchaseReceiveResult } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { purchaseKeys } from './keys.ts';

export function useReceivePurchase(id: string) {
  return useExclusiveMutation({
    mutationFn: (receipt: PurchaseReceiveRequest) =>
      api.post<PurchaseReceiveResult>(apiPath`/purchases/${id}/receive`, receipt),
    meta: {
      changes: changedBy.purchase,
      alsoWhenRefused: true,
      record: ({ purchase }: PurchaseReceiveResult) => [purchaseKeys.detail(id), purchase] as const,
    },
  });
}

import { useMutation } from '@tanstack/react-query';
import type { Purchase, PurchaseSaveRequest } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { saveMerged } from '#core/api/saveMerged.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { purchaseKeys } from './keys.ts';

/** Options for requests whose response is the changed purchase. */
const answersPurchase = {
  changes: changedBy.purchase,
  alsoWhenRefused: true,
  record: (purchase: Purchase) => [purchaseKeys.detail(purchase.id), purchase] as const,
};

export function useCreatePurchase() {
  return useMutation({
    mutationFn: (purchase: PurchaseSaveRequest) => api.post<Purchase>('/purchases', purchase),
    meta: answersPurchase,
  });
}

interface PurchaseChange {
  id: string;
  /**
   * Builds the request from the latest version on the server. It contains all lines, so it must include what other
   * users have changed.
   */
  prepare: (fresh: Purchase) => PurchaseSaveRequest;
}

export function useChangePurchase() {
  return useMutation({
    mutationFn({ id, prepare }: PurchaseChange) {
      const path = apiPath`/purchases/${id}`;
      return saveMerged(path, (fresh: Purchase, seen) =>
        api.patch<Purchase>(path, prepare(fresh), { seen }),
      );
    },
    meta: answersPurchase,
  });
}

/** Confirms a purchase order. The server then creates the bills for it. */
export function useConfirmPurchase() {
  return useMutation({
    mutationFn: (id: string) => api.post<Purchase>(apiPath`/purchases/${id}/confirm`),
    meta: answersPurchase,
  });
}

export function useCancelPurchase() {
  return useMutation({
    mutationFn: (id: string) => api.post<Purchase>(apiPath`/purchases/${id}/cancel`, {}),
    meta: answersPurchase,
  });
}

export function useDeletePurchase() {
  return useMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/purchases/${id}`),
    meta: { changes: changedBy.purchase, alsoWhenRefused: true },
  });
}

import { useMutation } from '@tanstack/react-query';
import type { NfeImportResult, Purchase, PurchaseSaveRequest } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { purchaseKeys } from './keys.ts';

/** Makes a draft out of a supplier's invoice. The server reads the file; the screen shows the failure. */
export function useImportInvoice() {
  return useExclusiveMutation({
    mutationFn: (file: File) => api.upload<NfeImportResult>('/purchases/import-nfe', file),
    meta: {
      silent: true,
      changes: changedBy.purchase,
      record: ({ purchase }: NfeImportResult) => [purchaseKeys.detail(purchase.id), purchase],
    },
  });
}

/** Saves the lines of a purchase and leaves all the rest of it alone. The screen shows the failure. */
export function useSavePurchaseLines(id: string) {
  return useExclusiveMutation({
    mutationFn: (items: NonNullable<PurchaseSaveRequest['items']>) =>
      api.patch<Purchase>(apiPath`/purchases/${id}`, { items }),
    meta: {
      silent: true,
      changes: changedBy.purchase,
      record: (purchase: Purchase) => [purchaseKeys.detail(purchase.id), purchase],
    },
  });
}

export function useDiscardImport(id: string) {
  return useMutation({
    mutationFn: () => api.del<void>(apiPath`/purchases/${id}`),
    meta: { changes: changedBy.purchase },
  });
}

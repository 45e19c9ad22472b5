import type { NfeImportResult } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { purchaseKeys } from './keys.ts';

/** Uploads the XML file of a supplier's invoice. The server reads it and saves a draft of the purchase. */
export function useImportInvoice() {
  return useExclusiveMutation({
    mutationFn: (file: File) => api.upload<NfeImportResult>('/purchases/import-nfe', file),
    meta: {
      changes: changedBy.purchase,
      record: ({ purchase }: NfeImportResult) => [purchaseKeys.detail(purchase.id), purchase],
    },
  });
}

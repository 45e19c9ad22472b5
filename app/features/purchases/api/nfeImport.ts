import type { NfeImportResult } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { purchaseKeys } from './keys.ts';

/** Makes a draft out of a supplier's invoice. The server reads the file. */
export function useImportInvoice() {
  return useExclusiveMutation({
    mutationFn: (file: File) => api.upload<NfeImportResult>('/purchases/import-nfe', file),
    meta: {
      changes: changedBy.purchase,
      record: ({ purchase }: NfeImportResult) => [purchaseKeys.detail(purchase.id), purchase],
    },
  });
}

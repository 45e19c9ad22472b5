import type { DuplicateInvoice } from '@torvi/contracts';
import { ApiError } from '#core/api/errors.ts';

/** Returns the purchase that already has the same invoice. Undefined: the request failed for another reason. */
export function duplicateInvoiceFromError(failure: unknown): DuplicateInvoice | undefined {
  if (!(failure instanceof ApiError)) return undefined;
  const details = (failure.details ?? {}) as Partial<DuplicateInvoice>;
  return details.reason === 'DUPLICATE_INVOICE' ? (details as DuplicateInvoice) : undefined;
}

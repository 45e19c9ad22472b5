import type { DuplicateInvoice } from '@torvi/contracts';
import { ApiError } from '#core/api/errors.ts';

/** The purchase that has the invoice already, if that is why another one was refused. */
export function duplicateInvoiceFromError(failure: unknown): DuplicateInvoice | undefined {
  if (!(failure instanceof ApiError)) return undefined;
  const details = (failure.details ?? {}) as Partial<DuplicateInvoice>;
  return details.reason === 'DUPLICATE_INVOICE' ? (details as DuplicateInvoice) : undefined;
}

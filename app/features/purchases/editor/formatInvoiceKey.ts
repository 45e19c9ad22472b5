import { invoiceKeyLength, normalizeInvoiceKey } from '@torvi/contracts';

/** The key as invoices print it, in groups of four. */
export const formatInvoiceKey = (key: string): string =>
  normalizeInvoiceKey(key)
    .slice(0, invoiceKeyLength)
    .replace(/.{4}(?=.)/g, '$& ');

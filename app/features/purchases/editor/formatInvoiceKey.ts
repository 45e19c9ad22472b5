import { invoiceKeyLength, normalizeInvoiceKey } from '@torvi/contracts';

/** Formats the access key of an invoice in groups of four characters, as printed on invoices. */
export const formatInvoiceKey = (key: string): string =>
  normalizeInvoiceKey(key)
    .slice(0, invoiceKeyLength)
    .replace(/.{4}(?=.)/g, '$& ');

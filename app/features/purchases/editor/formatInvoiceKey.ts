import { digitsOnly } from '@torvi/contracts';

/** The key as invoices print it, in groups of four digits. */
export const formatInvoiceKey = (key: string): string =>
  digitsOnly(key)
    .slice(0, 44)
    .replace(/\d{4}(?=\d)/g, '$& ');

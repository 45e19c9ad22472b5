import { maxCodeLength } from '@torvi/contracts';

/** Props of a field for a barcode or product code. A code from a barcode reader replaces the field's text. */
export const codeField = {
  'data-takes-codes': true,
  maxLength: maxCodeLength,
  autoComplete: 'off',
} as const;

export const barcodeField = { ...codeField, inputMode: 'numeric' } as const;

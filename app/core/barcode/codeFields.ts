import { maxCodeLength } from '@torvi/contracts';

/** Spread on a field for a code of the shop: what a reader reads there takes the place of the old one. */
export const codeField = {
  'data-takes-codes': true,
  maxLength: maxCodeLength,
  autoComplete: 'off',
} as const;

export const barcodeField = { ...codeField, inputMode: 'numeric' } as const;

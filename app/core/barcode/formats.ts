/** Every kind of code that readers are asked for, under the browser's own names. */
export const barcodeFormats = [
  'ean_13',
  'ean_8',
  'upc_a',
  'upc_e',
  'code_128',
  'code_39',
  'code_93',
  'itf',
  'codabar',
  'qr_code',
] as const;

export type BarcodeFormat = (typeof barcodeFormats)[number];

/** Without the two that goods hardly ever carry: each format more makes reading slower. */
export const usualBarcodeFormats = barcodeFormats.filter(
  (format) => format !== 'code_93' && format !== 'codabar',
);

/** All barcode formats that the app reads, by their names in the browser's `BarcodeDetector`. */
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

/**
 * Formats that are read by default. Code 93 and Codabar are left out: products rarely have them, and each format slows
 * reading down.
 */
export const usualBarcodeFormats = barcodeFormats.filter(
  (format) => format !== 'code_93' && format !== 'codabar',
);

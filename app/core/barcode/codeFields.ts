/** Spread on a field for a code of the shop: what a reader reads there takes the place of the old one. */
export const codeField = { 'data-takes-codes': true, maxLength: 60, autoComplete: 'off' } as const;

export const barcodeField = { ...codeField, inputMode: 'numeric' } as const;

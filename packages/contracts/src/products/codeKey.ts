/**
 * The form in which typed and scanned codes are compared. Capitals don't count, and neither do the zeros that fill a
 * barcode up to its length: spreadsheets drop them, and readers send more or fewer of them.
 */
export const codeKey = (code: string | null | undefined) =>
  (code ?? '')
    .trim()
    .toLowerCase()
    .replace(/^0+(?=\d{8,}$)/, '');

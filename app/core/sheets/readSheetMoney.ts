import { parseMoneyCents } from '@torvi/contracts';

/** One number, whatever stands before and behind it: "R$ 1.299,90", "1 299,90", "89.9 un". */
const singleNumber = /^\D*\d+(?:[.,]\d+|\s\d{3}(?!\d))*\D*$/;
const thousandsOnly = /^[1-9]\d{0,2}(?:\.\d{3})+$/;

/**
 * Reads the price or cost of a cell, in cents. Where the amount isn't certain it gives null: among two
 * thousand rows nobody would notice a wrong one.
 */
export function readSheetMoney(cell: string): number | null {
  // The digits of "3x 45,00" or of "4.5E1" would be glued together.
  if (!singleNumber.test(cell)) return null;

  const hasThousands = thousandsOnly.test(cell.replace(/[^\d.,]/g, ''));
  return parseMoneyCents(hasThousands ? cell.replaceAll('.', '') : cell);
}

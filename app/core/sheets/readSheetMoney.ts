import { parseMoneyCents } from '@torvi/contracts';

/** Matches a text with exactly one number: "R$ 1.299,90", "1 299,90", "89.9 un". */
const singleNumber = /^\D*\d+(?:[.,]\d+|\s\d{3}(?!\d))*\D*$/;
const thousandsOnly = /^[1-9]\d{0,2}(?:\.\d{3})+$/;

/**
 * Reads a price or cost from a cell, in cents. Null: the amount isn't clear. Unclear amounts aren't guessed, because
 * nobody would notice a wrong price among two thousand rows.
 */
export function readSheetMoney(cell: string): number | null {
  // Without this check, the digits of "3x 45,00" or "4.5E1" would be joined into one number.
  if (!singleNumber.test(cell)) return null;

  const hasThousands = thousandsOnly.test(cell.replace(/[^\d.,]/g, ''));
  return parseMoneyCents(hasThousands ? cell.replaceAll('.', '') : cell);
}

import { formatQuantity, roundQty } from '@torvi/contracts';

/** Formats a quantity with its unit, even if that is "un": 5 → "5 un", 1.5 kg → "1,5 kg". */
export function formatStockQty(quantity: number, unit = 'un'): string {
  return unit === 'un' ? `${formatQuantity(quantity)} un` : formatQuantity(quantity, unit);
}

/** Formats a quantity for lists with several kinds of goods: "12 un." and "1,5 kg". */
export function piecesText(quantity: number, unit = 'un'): string {
  return formatQuantity(quantity, unit) + (unit === 'un' ? ' un.' : '');
}

/** Matches numbers with dots between thousands: "1.250" and "1.250,5", but neither "1.25" nor "0.250". */
const hasThousands = /^-?[1-9]\d{0,2}(\.\d{3})+(,\d*)?$/;

/** Parses a typed quantity: "1,5" → 1.5. Null: the text is empty or not a number. */
export function parseQty(text: string): number | null {
  const typed = text.replace(/\s/g, '');
  const digits = (hasThousands.test(typed) ? typed.replaceAll('.', '') : typed).replace(',', '.');
  const quantity = Number(digits);
  return digits !== '' && Number.isFinite(quantity) ? roundQty(quantity) : null;
}

/** Parses a typed number of pieces, and rounds it to whole ones: "92,4" → 92. */
export function parsePieces(text: string): number | null {
  const quantity = parseQty(text);
  return quantity === null ? null : Math.round(quantity);
}

/**
 * Parses a weight or length. Scales write 1,25 kg as "1.250", so a single dot in kilograms separates the decimals. If
 * `expectedQty` is 1,000 kg or more, the dot separates thousands instead.
 */
export function parseMeasured(text: string, unit: string, expectedQty = 0): number | null {
  const isOfScale = unit === 'kg' && expectedQty < 1000 && /^[^,.]*\.[^,.]*$/.test(text);
  return parseQty(isOfScale ? text.replace('.', ',') : text);
}

/** Formats a quantity for an input field: 2.5 → "2,5". */
export function formatQtyInput(quantity: number | null): string {
  return quantity === null ? '' : String(quantity).replace('.', ',');
}

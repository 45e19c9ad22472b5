import { formatQuantity, roundQty } from '@torvi/contracts';

/** A quantity with its unit, also the plain one: 5 → "5 un", 1.5 kg → "1,5 kg". */
export function formatStockQty(quantity: number, unit = 'un'): string {
  return unit === 'un' ? `${formatQuantity(quantity)} un` : formatQuantity(quantity, unit);
}

/** Goods in a list of several kinds: "12 un." and "1,5 kg". */
export function piecesText(quantity: number, unit = 'un'): string {
  return formatQuantity(quantity, unit) + (unit === 'un' ? ' un.' : '');
}

/** "1.250" and "1.250,5", but neither "1.25" nor "0.250". */
const hasThousands = /^-?[1-9]\d{0,2}(\.\d{3})+(,\d*)?$/;

/** Reads a typed quantity: "1,5" → 1.5. Null when it is empty or no number. */
export function parseQty(text: string): number | null {
  const typed = text.replace(/\s/g, '');
  const digits = (hasThousands.test(typed) ? typed.replaceAll('.', '') : typed).replace(',', '.');
  const quantity = Number(digits);
  return digits !== '' && Number.isFinite(quantity) ? roundQty(quantity) : null;
}

/** Reads whole pieces: "92,4" → 92. */
export function parsePieces(text: string): number | null {
  const quantity = parseQty(text);
  return quantity === null ? null : Math.round(quantity);
}

/**
 * Reads what was weighed or measured. Scales write "1.250" for 1,25 kg, with a single dot before decimals. Beside a
 * balance of 1.250 kg, it is that balance.
 */
export function parseMeasured(text: string, unit: string, balance = 0): number | null {
  const isOfScale = unit === 'kg' && balance < 1000 && /^[^,.]*\.[^,.]*$/.test(text);
  return parseQty(isOfScale ? text.replace('.', ',') : text);
}

/** The quantity as it stands in a field: 2.5 → "2,5". */
export function formatQtyInput(quantity: number | null): string {
  return quantity === null ? '' : String(quantity).replace('.', ',');
}

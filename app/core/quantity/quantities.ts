import { formatQuantity, roundQty } from '@torvi/contracts';

/** A quantity with its unit, also the plain one: 5 → "5 un", 1.5 kg → "1,5 kg". */
export function formatStockQty(quantity: number, unit = 'un'): string {
  return unit === 'un' ? `${formatQuantity(quantity)} un` : formatQuantity(quantity, unit);
}

/** Reads a typed quantity: "1,5" → 1.5. Null when it is empty or no number. */
export function parseQty(text: string): number | null {
  const typed = text.replace(/\s/g, '').replace(',', '.');
  const quantity = Number(typed);
  return typed !== '' && Number.isFinite(quantity) ? roundQty(quantity) : null;
}

/** The quantity as it stands in a field: 2.5 → "2,5". */
export function formatQtyInput(quantity: number | null): string {
  return quantity === null ? '' : String(quantity).replace('.', ',');
}

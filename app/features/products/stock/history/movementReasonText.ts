import type { StockMovement } from '@torvi/contracts';

/**
 * Returns the reason of a stock movement, or the supplier of a purchase. Null: no reason was given, or the label
 * already says the same.
 */
export function movementReasonText(
  { type, reason }: Pick<StockMovement, 'type' | 'reason'>,
  label: string,
): string | null {
  if (!reason || reason.toLowerCase() === label.toLowerCase()) return null;
  if (type === 'inventory' && reason.startsWith('Contagem')) return null;
  if (type !== 'purchase') return `“${reason}”`;
  const supplier = /^Compra #\d+ - (.+)$/.exec(reason)?.[1];
  return supplier ? `Fornecedor: ${supplier}` : null;
}

import { goodsName, orderStatuses, quantityPrefix } from '@torvi/contracts';
import { remainingPieces } from './returns/returnedPieces.ts';
import type { StoredOrder } from './StoredOrder.ts';

export const isInProgress = ({ status }: Pick<StoredOrder, 'status'>): boolean =>
  status !== 'completed' && status !== 'canceled';

export const inProgress = orderStatuses.filter((status) => isInProgress({ status }));

/**
 * Returns the items as text: "2x Top nadador preto (M), 0,35 kg Granola". For a conditional, lists only the pieces that
 * weren't returned. If all were returned, lists all.
 */
export function itemsPreview({
  items,
  isConditional = false,
}: Pick<StoredOrder, 'items'> & { isConditional?: boolean }): string {
  const kept = isConditional ? remainingPieces({ items }) : items;
  const texts = (kept.length > 0 ? kept : items).map((item) => {
    const amount = quantityPrefix(item.quantity, item.unit);
    return amount === '1x' ? goodsName(item) : `${amount} ${goodsName(item)}`;
  });
  return texts.join(', ');
}

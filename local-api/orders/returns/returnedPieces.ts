import { formatQuantity, remainingQty, returnedPartOf, roundQty } from '@torvi/contracts';
import { refuse } from '../../server/refusal.ts';
import type { StoredOrder, StoredOrderItem } from '../StoredOrder.ts';

interface Returned {
  orderItemId: string;
  quantity: number;
}

/** Returns the items of which the customer still has pieces, with the remaining quantity. */
export function remainingPieces({ items }: Pick<StoredOrder, 'items'>): StoredOrderItem[] {
  return items
    .map((item) => ({ ...item, quantity: remainingQty(item) }))
    .filter(({ quantity }) => quantity > 0);
}

/** Adds a return to the order's items, without saving them. `pieces`: the returned pieces with their value. */
export function takeBack(
  order: StoredOrder,
  returned: readonly Returned[],
  { isSwap = false } = {},
) {
  const items = new Map(order.items.map((item) => [item.id, item]));
  const pieces = returned.map(({ orderItemId, quantity }): StoredOrderItem => {
    const item = items.get(orderItemId);
    if (!item) throw refuse.notFound('Um dos itens não é desta venda.');
    const left = remainingQty(item);
    // Another device has already booked this return.
    if (left === 0) throw refuse.unprocessable(`“${item.name}” já voltou para a loja.`);
    if (quantity > left) {
      const amount = formatQuantity(left, item.unit);
      throw refuse.unprocessable(`De “${item.name}” só podem voltar ${amount}.`);
    }
    const returnedQty = roundQty(item.returnedQty + quantity);
    const swappedQty = roundQty((item.swappedQty ?? 0) + (isSwap ? quantity : 0));
    items.set(item.id, { ...item, returnedQty, swappedQty });
    return returnedPartOf(item, quantity);
  });
  return { items: [...items.values()], pieces };
}

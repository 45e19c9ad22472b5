import { formatOrderNumber, goodsName } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { notify, type Sender } from '../notifications/notify.ts';
import { products } from '../products/products.ts';
import { movements, type StoredMovement } from '../products/stock.ts';
import { orders } from './orders.ts';
import type { StoredOrder } from './StoredOrder.ts';

/**
 * Notifies the team if an order took more pieces than were in stock. The text has the numbers of this order and of the
 * order before it, so that the team can find out who gets no piece. Used for orders that can't be refused any more,
 * because they were made offline or paid online.
 */
export function tellOfOversold(
  sender: Sender,
  order: StoredOrder,
  taken: readonly StoredMovement[],
) {
  for (const movement of taken) {
    const { productId, variantName, quantity, balanceAfter } = movement;
    // Notifies only when the stock becomes negative, not for each sale after that.
    if (balanceAfter >= 0 || balanceAfter - quantity < 0) continue;
    const { name = '' } = products.get(sender.db, productId) ?? {};
    const sold = [lastBuyer(sender.db, movement), order].flatMap((each) =>
      each ? formatOrderNumber(each.number) : [],
    );
    notify(sender, order.companyId, {
      type: 'order_update',
      title: `Faltou estoque de ${goodsName({ name, variantName })}`,
      body: `Saiu em ${sold.join(' e ')}. Confira quem ficou sem.`,
      // Links to the stock movements, which show both orders, because a seller may not be allowed to open both.
      link: `/produtos/${productId}/movimentacoes`,
    });
  }
}

/** Returns the latest other order with this product, which probably got the last piece. */
function lastBuyer(db: Db, { productId, variantId, orderId }: StoredMovement) {
  const sales = movements.each(db, { productId, variantId, type: 'sale' }, { order: '-createdAt' });
  for (const sale of sales) {
    const order = orders.get(db, sale.orderId);
    if (order && order.id !== orderId && order.status !== 'canceled') return order;
  }
  return undefined;
}

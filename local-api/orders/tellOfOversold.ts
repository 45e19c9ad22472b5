import { formatOrderNumber, goodsName } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { notify, type Sender } from '../notifications/notify.ts';
import { products } from '../products/products.ts';
import { movements, type StoredMovement } from '../products/stock.ts';
import { orders } from './orders.ts';
import type { StoredOrder } from './StoredOrder.ts';

/**
 * Sales of a device without a connection, and those that were paid on the site, can't be refused any more. Where they
 * took what had gone already, somebody goes without: the team hears which orders count on the same piece.
 */
export function tellOfOversold(
  sender: Sender,
  order: StoredOrder,
  taken: readonly StoredMovement[],
) {
  for (const movement of taken) {
    const { productId, variantName, quantity, balanceAfter } = movement;
    // Told once, and not again with each sale of goods that nobody counts.
    if (balanceAfter >= 0 || balanceAfter - quantity < 0) continue;
    const { name = '' } = products.get(sender.db, productId) ?? {};
    const sold = [lastBuyer(sender.db, movement), order].flatMap((each) =>
      each ? formatOrderNumber(each.number) : [],
    );
    notify(sender, order.companyId, {
      type: 'order_update',
      title: `Faltou estoque de ${goodsName({ name, variantName })}`,
      body: `Saiu em ${sold.join(' e ')}. Confira quem ficou sem.`,
      // Both sales are there, also for a seller who may open only one of them.
      link: `/produtos/${productId}/movimentacoes`,
    });
  }
}

/** The order that took the last piece before this one did. */
function lastBuyer(db: Db, { productId, variantId, orderId }: StoredMovement) {
  const sales = movements.each(db, { productId, variantId, type: 'sale' }, { order: '-createdAt' });
  for (const sale of sales) {
    const order = orders.get(db, sale.orderId);
    if (order && order.id !== orderId && order.status !== 'canceled') return order;
  }
  return undefined;
}

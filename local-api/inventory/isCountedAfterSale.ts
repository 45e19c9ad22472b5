import type { OrderStatus } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { movements } from '../products/stock.ts';
import { countLines, inventoryCounts } from './counts.ts';

/**
 * Tells whether the stock of a product was counted after its pieces had left the shelf for this order: in a stock
 * count, or by a user who entered a new stock. Stock counts that aren't applied yet are included.
 */
export function isCountedAfterSale(db: Db, order: StoredOrder): boolean {
  const leftAt = leftShelfAt(order);
  if (leftAt === undefined) return false;
  const countId = inventoryCounts
    .find(db, { companyId: order.companyId, status: ['open', 'applied'] })
    .filter(({ appliedAt }) => appliedAt === null || appliedAt > leftAt)
    .map(({ id }) => id);
  return order.items.some(({ productId, variantId }) => {
    if (productId === null) return false;
    const piece = { productId, variantId };
    return (
      countLines.find(db, { countId, ...piece }).some((line) => (line.comparedAt ?? '') > leftAt) ||
      movements.count(db, { ...piece, type: 'adjustment', createdAt: { from: leftAt } }) > 0
    );
  });
}

const offShelf: readonly (OrderStatus | null)[] = ['ready', 'shipped', 'completed'];

/** Returns when an order was packed, sold or lent. Undefined: its pieces are still on the shelf. */
function leftShelfAt({ isConditional, createdAt, events }: StoredOrder): string | undefined {
  if (isConditional) return createdAt;
  return events.find(({ toStatus }) => offShelf.includes(toStatus))?.createdAt;
}

import type { StockMovement } from '@torvi/contracts';
import { users } from '../accounts/users.ts';
import { inventoryCounts } from '../inventory/counts.ts';
import { orders } from '../orders/orders.ts';
import { purchaseNumberOf } from '../purchases/purchases.ts';
import type { Call } from '../server/call.ts';
import { arrivals } from './arrivals.ts';
import type { StoredMovement } from './stock.ts';

export function movementRecord(call: Call, movement: StoredMovement): StockMovement {
  const count = inventoryCounts.get(call.db, movement.inventoryCountId);
  const { productId, purchaseItemId } = movement;
  // The cost of purchased pieces may have been corrected since. The arrival log has the corrected one.
  const came = purchaseItemId ? arrivals.get(call.db, productId)?.all : undefined;
  const bought = came?.find(({ itemId }) => itemId === purchaseItemId);
  return {
    id: movement.id,
    type: movement.type,
    quantity: movement.quantity,
    balanceAfter: movement.balanceAfter,
    reason: movement.reason,
    unitCostCents: call.can('products.view_cost') ? (bought ?? movement).unitCostCents : null,
    variantName: movement.variantName,
    createdAt: movement.createdAt,
    userName: users.get(call.db, movement.userId)?.name ?? null,
    orderId: movement.orderId,
    orderNumber: orders.get(call.db, movement.orderId)?.number ?? null,
    purchaseId: movement.purchaseId,
    purchaseNumber: purchaseNumberOf(call.db, movement.purchaseId),
    inventoryCountId: movement.inventoryCountId,
    inventoryCountNumber: count?.number ?? null,
    inventoryCountName: count?.name ?? null,
  };
}

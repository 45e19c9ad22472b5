import {
  type DayKey,
  lineTotalCents,
  type OrderSource,
  type PaymentMethodType,
  paymentMethodLabels,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { StoredOrder } from '../orders/orders.ts';
import { paymentsInForce } from '../orders/payments/paymentState.ts';
import { momentsOf } from '../server/lists.ts';

/**
 * What reports need of a sale, and nothing else: those of a year are read in a moment. What was given back is
 * left out.
 */
export interface SoldOrder {
  /** The order's own. */
  id: string;
  companyId: string;
  /** By the clock of the device that sold it. */
  soldAt: string;
  sellerId: string | null;
  sellerName: string | null;
  customerId: string | null;
  source: OrderSource;
  revenueCents: number;
  /** What the goods had cost, as far as it is known. */
  costCents: number;
  discountsCents: number;
  lines: SoldLine[];
  payments: { method: PaymentMethodType; label: string; amountCents: number }[];
}

export interface SoldLine {
  productId: string | null;
  variantId: string | null;
  name: string;
  quantity: number;
  revenueCents: number;
  costCents: number;
}

export const soldOrders = new Collection('sold_orders', {
  columns: ({ companyId, soldAt, sellerId }: SoldOrder) => ({ companyId, soldAt, sellerId }),
  indexes: [['companyId', 'soldAt', 'sellerId']],
});

/** Follows an order into the reports, and out of them when its sale was canceled. */
export function tellReports(db: Db, order: StoredOrder) {
  const { id, status, completedAt } = order;
  if (status !== 'completed' || completedAt === null) {
    if (soldOrders.get(db, id)) soldOrders.remove(db, id);
    return;
  }
  const lines = order.items.flatMap((item): SoldLine[] => {
    const quantity = roundQty(item.quantity - item.returnedQty);
    if (quantity <= 0) return [];
    const { productId, variantId, name, unitPriceCents, unitCostCents } = item;
    const revenueCents = lineTotalCents(quantity, unitPriceCents);
    const costCents = lineTotalCents(quantity, unitCostCents ?? 0);
    return [{ productId, variantId, name, quantity, revenueCents, costCents }];
  });
  soldOrders.put(db, {
    id,
    companyId: order.companyId,
    soldAt: completedAt,
    sellerId: order.sellerId,
    sellerName: order.sellerName,
    customerId: order.customerId,
    source: order.source,
    revenueCents: order.totalCents - order.refundedCents,
    costCents: sumOf(lines, ({ costCents }) => costCents),
    discountsCents: order.itemsDiscountCents + order.discountCents + order.couponDiscountCents,
    lines,
    payments: paymentsInForce(order).map(({ method, label, amountCents }) => ({
      method,
      label: label ?? paymentMethodLabels[method],
      amountCents,
    })),
  });
}

interface Asked {
  companyId: string;
  timezone: string;
  /** Only hers. */
  sellerId?: string | undefined;
}

/** The sales of some days, both included, in the order in which they were made. */
export function soldIn(
  db: Db,
  { companyId, timezone, sellerId }: Asked,
  days: { from: DayKey; to: DayKey },
): SoldOrder[] {
  const soldAt = momentsOf(days, timezone);
  return soldOrders.find(db, { companyId, soldAt, sellerId }, { order: 'soldAt' });
}

import { crc32 } from 'node:zlib';
import {
  inPieces,
  lineTotalCents,
  type OrderSource,
  type PaymentMethodType,
  paymentName,
  paymentsInForce,
  sumDiscountCents,
  sumOf,
} from '@torvi/contracts';
import { Collection, type ConditionOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import {
  keptDiscountsOf,
  soldCentsOf,
  soldCostCentsOf,
  soldGoodsCentsByItem,
  soldQtyOf,
} from '../orders/returns/soldPieces.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { momentsOf } from '../server/lists.ts';
import type { Span } from '../server/spanOf.ts';

/** A completed sale with the data that reports need. Returned items are left out. */
export interface SoldOrder {
  /** Id of the order. */
  id: string;
  companyId: string;
  /** Time of the sale. If it was made offline, the time is that of the device's clock. */
  soldAt: string;
  /** Time at which the customer ordered. For sales at the counter, this is the time of the sale. */
  createdAt: string;
  sellerId: string | null;
  sellerName: string | null;
  recordedById: string | null;
  customerId: string | null;
  source: OrderSource;
  revenueCents: number;
  /** Sum of those costs that are known. */
  costCents: number;
  discountsCents: number;
  /**
   * Items that weren't returned. Empty: all items were returned, but the store kept other money, such as the delivery
   * fee.
   */
  lines: SoldLine[];
  payments: { method: PaymentMethodType; label: string; amountCents: number }[];
}

export interface SoldLine {
  productId: string | null;
  variantId: string | null;
  name: string;
  quantity: number;
  unit: string;
  revenueCents: number;
  /** Cost of the line. 0: unknown. */
  costCents: number;
}

const piecesOf = ({ quantity, unit }: SoldLine) => inPieces(quantity, unit);

/** Tells whether the cost was unknown at the time of the sale. */
export const lacksCost = ({ costCents }: SoldLine): boolean => costCents === 0;

/** Returns the revenue of a line without a known cost. For all other lines, returns 0. */
export const withoutCostCentsOf = (line: SoldLine): number =>
  lacksCost(line) ? line.revenueCents : 0;

/** Columns that reports add up. */
const sums = [
  'salesCount',
  'revenueCents',
  'costCents',
  'withoutCostCents',
  'withoutCostQty',
  'discountsCents',
  'itemsSold',
] as const;

export const soldOrders = new Collection('sold_orders', {
  columns: (sale: SoldOrder) => ({
    companyId: sale.companyId,
    soldAt: sale.soldAt,
    createdAt: sale.createdAt,
    source: sale.source,
    sellerId: sale.sellerId,
    sellerName: sale.sellerName,
    recordedById: sale.recordedById,
    customerId: sale.customerId,
    salesCount: sale.lines.length > 0 ? 1 : 0,
    revenueCents: sale.revenueCents,
    costCents: sale.costCents,
    withoutCostCents: sumOf(sale.lines, withoutCostCentsOf),
    withoutCostQty: sumOf(sale.lines, (line) => (lacksCost(line) ? piecesOf(line) : 0)),
    discountsCents: sale.discountsCents,
    itemsSold: sumOf(sale.lines, piecesOf),
    payments: JSON.stringify(sale.payments),
    // Checksum of the sale. While the sum of these checksums stays the same, no sale has changed.
    fingerprint: crc32(JSON.stringify(sale)),
  }),
  indexes: [
    [
      'companyId',
      'soldAt',
      'createdAt',
      'source',
      'sellerId',
      'recordedById',
      ...sums,
      'fingerprint',
    ],
    [
      'companyId',
      'soldAt',
      'customerId',
      'sellerId',
      'sellerName',
      'salesCount',
      'revenueCents',
      'payments',
    ],
  ],
});

export type SalesCondition = ConditionOf<typeof soldOrders>;

/** Returns the lines of an order without returned pieces. */
function soldLinesOf(order: StoredOrder): SoldLine[] {
  const goodsCents = soldGoodsCentsByItem(order);
  return order.items.flatMap((item, index) => {
    const quantity = soldQtyOf(item);
    if (quantity <= 0) return [];
    const { productId, variantId, name, unit, unitCostCents } = item;
    const revenueCents = goodsCents[index] ?? 0;
    const costCents = lineTotalCents(quantity, unitCostCents ?? 0);
    return [{ productId, variantId, name, quantity, unit, revenueCents, costCents }];
  });
}

/**
 * Updates the data that reports have of an order. Removes it if the order isn't completed or was returned completely.
 */
export function syncSoldOrder(db: Db, order: StoredOrder) {
  const { id, status, completedAt } = order;
  const revenueCents = soldCentsOf(order);
  const lines = soldLinesOf(order);
  const isLeft = lines.length > 0 || revenueCents > 0;
  if (status !== 'completed' || completedAt === null || !isLeft) {
    if (soldOrders.get(db, id)) soldOrders.remove(db, id);
    return;
  }
  soldOrders.put(db, {
    id,
    companyId: order.companyId,
    soldAt: completedAt,
    createdAt: order.createdAt,
    sellerId: order.sellerId,
    sellerName: order.sellerName,
    recordedById: order.recordedById,
    customerId: order.customerId,
    source: order.source,
    revenueCents,
    costCents: soldCostCentsOf(order),
    discountsCents: sumDiscountCents(keptDiscountsOf(order)),
    lines,
    payments: paymentsInForce(order)
      .map((payment) => ({
        method: payment.method,
        label: paymentName(payment),
        amountCents: payment.amountCents - (payment.refundedCents ?? 0),
      }))
      .filter(({ amountCents }) => amountCents > 0),
  });
}

interface Asked {
  companyId: string;
  timezone: string;
  anyOf?: NonNullable<SalesCondition['anyOf']>;
}

export function salesConditionFor({ timezone, ...asked }: Asked, days: Span): SalesCondition {
  return { ...asked, soldAt: momentsOf(days, timezone) };
}

/**
 * Tells whether the store had made sales when a period began. If not, later periods aren't compared with it: the store
 * would seem to grow, even if it sold the same each day.
 */
export function hadSoldBefore(db: Db, companyId: string, periodStart: string): boolean {
  const earlierSales = { companyId, soldAt: { before: periodStart } };
  // Sorted like the index, so that the database reads only the first sale instead of all.
  return soldOrders.first(db, earlierSales, { order: 'soldAt' }) !== undefined;
}

export interface SalesSum {
  revenueCents: number;
  salesCount: number;
}

export function sumOfSales(db: Db, sold: SalesCondition): Record<(typeof sums)[number], number> {
  const [all] = soldOrders.groups(db, sold, { by: [], sum: sums });
  const withoutCost = { withoutCostCents: 0, withoutCostQty: 0 };
  const nothing = { salesCount: 0, revenueCents: 0, costCents: 0, ...withoutCost };
  return all ?? { ...nothing, discountsCents: 0, itemsSold: 0 };
}

/** Returns the sales of a period in the order in which they were made. Slow if there are thousands. */
export function soldIn(db: Db, asked: Asked, days: Span): SoldOrder[] {
  return soldOrders.find(
    db,
    { ...salesConditionFor(asked, days), salesCount: 1 },
    { order: 'soldAt' },
  );
}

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
  costCentsOf,
  goodsCentsByItem,
  keptDiscountsOf,
  soldCentsOf,
  soldQtyOf,
} from '../orders/returns/soldPieces.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { momentsOf } from '../server/lists.ts';
import type { Span } from '../server/spanOf.ts';

/** What reports need of a sale, and nothing else. What came back is left out. */
export interface SoldOrder {
  /** The order's own. */
  id: string;
  companyId: string;
  /** By the clock of the device that sold it. */
  soldAt: string;
  /** When the customer ordered. Counter sales are sold at the same moment. */
  createdAt: string;
  sellerId: string | null;
  sellerName: string | null;
  /** The user who rang it up. */
  recordedById: string | null;
  customerId: string | null;
  source: OrderSource;
  revenueCents: number;
  /** What the goods had cost, as far as it is known. */
  costCents: number;
  discountsCents: number;
  /** None where everything came back and the shop only kept, say, the delivery fee. */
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
  /** 0 where it was not known, too. */
  costCents: number;
}

const piecesOf = ({ quantity, unit }: SoldLine) => inPieces(quantity, unit);

/** Nobody knew what it had cost when it was sold. */
export const lacksCost = ({ costCents }: SoldLine): boolean => costCents === 0;

/** What the line was sold for, if it lacks its cost. */
export const withoutCostCentsOf = (line: SoldLine): number =>
  lacksCost(line) ? line.revenueCents : 0;

/** What reports add up. */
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
    // Where these add up to the same, the sales are the same, and as they were.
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

/** Which sales a report adds up. */
export type SalesCondition = ConditionOf<typeof soldOrders>;

/** What is left of an order's lines after returns. */
function soldLinesOf(order: StoredOrder): SoldLine[] {
  const goodsCents = goodsCentsByItem(order);
  return order.items.flatMap((item, index) => {
    const quantity = soldQtyOf(item);
    if (quantity <= 0) return [];
    const { productId, variantId, name, unit, unitCostCents } = item;
    const revenueCents = goodsCents[index] ?? 0;
    const costCents = lineTotalCents(quantity, unitCostCents ?? 0);
    return [{ productId, variantId, name, quantity, unit, revenueCents, costCents }];
  });
}

/** Follows an order into the reports, and out of them when nothing is left of its sale. */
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
    costCents: costCentsOf(order),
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
  /** Only those of which one of these is true. */
  anyOf?: NonNullable<SalesCondition['anyOf']>;
}

export function salesConditionFor({ timezone, ...asked }: Asked, days: Span): SalesCondition {
  return { ...asked, soldAt: momentsOf(days, timezone) };
}

/** Some sales, added up by the database. */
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

/** The sales themselves, in the order in which they were made. Thousands of them take their time. */
export function soldIn(db: Db, asked: Asked, days: Span): SoldOrder[] {
  return soldOrders.find(
    db,
    { ...salesConditionFor(asked, days), salesCount: 1 },
    { order: 'soldAt' },
  );
}

import { roundQty } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { orders, type StoredOrder } from '../../orders/orders.ts';
import { isUndone, returnedCentsOf, soldCentsOf } from '../../orders/returns/soldPieces.ts';
import { soldLinesOf } from '../../reports/soldOrders.ts';
import { momentsOf } from '../../server/lists.ts';
import type { StoredStore } from '../../stores/stores.ts';

export interface Period {
  /** Both days are included. */
  from: string;
  to: string;
}

export interface SalesFigures {
  ordersCount: number;
  /** Without what came back. */
  revenueCents: number;
  returnedCents: number;
  /** What the goods that stayed with the customers had cost. */
  costCents: number;
  withoutCost: { count: number; revenueCents: number };
}

/** The sales that were completed in a period. */
export function salesIn(db: Db, { id: companyId, timezone }: StoredStore, period: Period) {
  const completedAt = momentsOf(period, timezone);
  return orders.find(db, { companyId, status: 'completed', completedAt });
}

export function figuresOf(sales: readonly StoredOrder[]): SalesFigures {
  const figures = {
    ordersCount: 0,
    revenueCents: 0,
    returnedCents: 0,
    costCents: 0,
    withoutCost: { count: 0, revenueCents: 0 },
  };
  for (const sale of sales) {
    if (!isUndone(sale)) figures.ordersCount += 1;
    figures.revenueCents += soldCentsOf(sale);
    figures.returnedCents += returnedCentsOf(sale);
    for (const line of soldLinesOf(sale)) {
      figures.costCents += line.costCents;
      if (line.costCents > 0) continue;
      figures.withoutCost.count += line.quantity;
      figures.withoutCost.revenueCents += line.revenueCents;
    }
  }
  figures.withoutCost.count = roundQty(figures.withoutCost.count);
  return figures;
}

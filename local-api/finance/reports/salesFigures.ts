import { lineTotalCents, roundQty } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { orders, type StoredOrder } from '../../orders/orders.ts';
import { momentsOf } from '../../server/lists.ts';
import type { StoredStore } from '../../stores/stores.ts';

export interface Period {
  /** Both days are included. */
  from: string;
  to: string;
}

export interface SalesFigures {
  ordersCount: number;
  /** Without what was given back. */
  revenueCents: number;
  refundedCents: number;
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
    ordersCount: sales.length,
    revenueCents: 0,
    refundedCents: 0,
    costCents: 0,
    withoutCost: { count: 0, revenueCents: 0 },
  };
  for (const { totalCents, refundedCents, items } of sales) {
    figures.revenueCents += totalCents - refundedCents;
    figures.refundedCents += refundedCents;
    for (const { quantity, returnedQty, unitCostCents, unitPriceCents } of items) {
      const kept = roundQty(quantity - returnedQty);
      if (kept <= 0) continue;
      if (unitCostCents) {
        figures.costCents += lineTotalCents(kept, unitCostCents);
      } else {
        figures.withoutCost.count += kept;
        figures.withoutCost.revenueCents += lineTotalCents(kept, unitPriceCents);
      }
    }
  }
  figures.withoutCost.count = roundQty(figures.withoutCost.count);
  return figures;
}

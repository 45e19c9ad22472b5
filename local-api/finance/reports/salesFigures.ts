import type { Db } from '../../database/database.ts';
import { orders } from '../../orders/orders.ts';
import { salesWithAvgTicket } from '../../reports/salesReport.ts';
import { salesConditionFor, sumOfSales } from '../../reports/soldOrders.ts';
import { momentsOf } from '../../server/lists.ts';
import type { Span } from '../../server/spanOf.ts';
import type { StoredStore } from '../../stores/stores.ts';

export interface SalesFigures {
  ordersCount: number;
  /** Revenue without returned pieces. */
  revenueCents: number;
  avgTicketCents: number;
  returnedCents: number;
  /** Cost of the sold goods, without returned pieces. */
  costCents: number;
}

/**
 * Returns the figures of all sales that were completed in a period. The database adds them up, since a year may have
 * thousands of sales.
 */
export function salesFigures(
  db: Db,
  { id: companyId, timezone }: StoredStore,
  period: Span,
): SalesFigures {
  const sold = sumOfSales(db, salesConditionFor({ companyId, timezone }, period));
  const [charged] = orders.groups(
    db,
    { companyId, status: 'completed', happenedAt: momentsOf(period, timezone) },
    { by: [], sum: ['totalCents', 'soldCents'] },
  );
  return {
    ordersCount: sold.salesCount,
    revenueCents: sold.revenueCents,
    avgTicketCents: salesWithAvgTicket(sold).avgTicketCents,
    returnedCents: charged ? charged.totalCents - charged.soldCents : 0,
    costCents: sold.costCents,
  };
}

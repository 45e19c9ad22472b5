import {
  type GoalProgress,
  type MonthKey,
  type MonthlyGoal,
  monthOf,
  monthRange,
  roundHalfUp,
  type SavedGoal,
  todayInZone,
} from '@torvi/contracts';
import { Collection } from '../../database/collection.ts';
import type { Db } from '../../database/database.ts';
import type { StoredStore } from '../../stores/stores.ts';
import { type ProfitFigures, profitFigures } from '../reports/incomeStatement.ts';

interface StoredGoal extends SavedGoal {
  id: string;
  companyId: string;
}

export const goals = new Collection('finance_goals', {
  columns: ({ companyId, month }: StoredGoal) => ({ companyId, month }),
  indexes: [['companyId', 'month']],
});

export const goalId = (companyId: string, month: MonthKey) => `${companyId}/${month}`;

export function goalRecord({ id, companyId, ...goal }: StoredGoal): SavedGoal {
  return goal;
}

/**
 * Returns how far a month has come towards the store's goals. `earned`: the figures of the month, if they are already
 * calculated.
 */
export function monthlyGoal(
  db: Db,
  store: StoredStore,
  month: MonthKey,
  earned: ProfitFigures = profitFigures(db, store, monthRange(month)),
): MonthlyGoal {
  const { revenueCents, ordersCount, avgTicketCents } = earned.sales;
  const { netProfitCents } = earned.totals;
  const today = todayInZone(store.timezone);
  const daysInMonth = Number(monthRange(month).to.slice(8));
  const isCurrent = month === monthOf(today);
  const daysElapsed = isCurrent ? Number(today.slice(8)) : month < monthOf(today) ? daysInMonth : 0;

  /**
   * Projects a figure to the end of the current month. `once`: part of the figure that doesn't grow with the days, such
   * as rent, which is already booked for the whole month.
   */
  const atPace = (actual: number, once = 0): GoalProgress => ({
    actual,
    projected: isCurrent ? once + roundHalfUp(((actual - once) / daysElapsed) * daysInMonth) : null,
  });
  const saved = goals.get(db, goalId(store.id, month));
  return {
    month,
    goal: saved
      ? {
          revenueCents: saved.revenueCents,
          profitCents: saved.profitCents,
          avgTicketCents: saved.avgTicketCents,
          ordersCount: saved.ordersCount,
        }
      : null,
    revenue: atPace(revenueCents),
    profit: atPace(netProfitCents, netProfitCents - earnedBySelling(earned)),
    // The average isn't projected, because it doesn't grow with the number of days.
    avgTicket: {
      actual: avgTicketCents,
      projected: isCurrent && ordersCount > 0 ? avgTicketCents : null,
    },
    orders: atPace(ordersCount),
    daysElapsed,
    daysInMonth,
  };
}

/** Returns what is left of the sales after the cost of goods, taxes and card fees. */
const earnedBySelling = ({ sales, taxes, cardFeesCents }: ProfitFigures) =>
  sales.revenueCents - sales.costCents - taxes.amountCents - cardFeesCents;

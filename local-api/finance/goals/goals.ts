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
import { incomeStatement } from '../reports/incomeStatement.ts';
import { figuresOf, type SalesFigures, salesIn } from '../reports/salesFigures.ts';

export interface StoredGoal extends SavedGoal {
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

interface Reached extends Pick<SalesFigures, 'revenueCents' | 'ordersCount'> {
  profitCents: number;
}

/** How far a month has come towards what the store wants of it. */
export function monthlyGoal(
  db: Db,
  store: StoredStore,
  month: MonthKey,
  { revenueCents, ordersCount, profitCents }: Reached = reachedIn(db, store, month),
): MonthlyGoal {
  const today = todayInZone(store.timezone);
  const daysInMonth = Number(monthRange(month).to.slice(8));
  const isCurrent = month === monthOf(today);
  const daysElapsed = isCurrent ? Number(today.slice(8)) : month < monthOf(today) ? daysInMonth : 0;

  const atPace = (actual: number): GoalProgress => ({
    actual,
    projected: isCurrent ? roundHalfUp((actual / daysElapsed) * daysInMonth) : null,
  });
  const avgTicket = ordersCount > 0 ? roundHalfUp(revenueCents / ordersCount) : 0;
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
    profit: atPace(profitCents),
    // An average does not grow with the days.
    avgTicket: { actual: avgTicket, projected: isCurrent && ordersCount > 0 ? avgTicket : null },
    orders: atPace(ordersCount),
    daysElapsed,
    daysInMonth,
  };
}

function reachedIn(db: Db, store: StoredStore, month: MonthKey): Reached {
  const figures = figuresOf(salesIn(db, store, monthRange(month)));
  const { totals } = incomeStatement(db, store, { month }, figures);
  return { ...figures, profitCents: totals.netProfitCents };
}

import * as v from 'valibot';
import type { MonthKey } from '../dates/months.ts';
import { centsField, integerFrom, signedCentsField } from '../schema/pieces.ts';

export const monthlyGoalSchema = v.object({
  revenueCents: v.nullable(centsField),
  profitCents: v.nullable(signedCentsField),
  avgTicketCents: v.nullable(centsField),
  ordersCount: v.nullable(integerFrom(0, 1_000_000)),
});
/** What a store wants to reach in a month. Null: no goal in this. */
export type GoalTargets = v.InferOutput<typeof monthlyGoalSchema>;

export interface SavedGoal extends GoalTargets {
  month: MonthKey;
}

export interface GoalProgress {
  actual: number;
  /** At the end of the month, at the pace of its days so far. */
  projected: number | null;
}

export interface MonthlyGoal {
  month: MonthKey;
  goal: GoalTargets | null;
  revenue: GoalProgress;
  profit: GoalProgress;
  avgTicket: GoalProgress;
  orders: GoalProgress;
  daysElapsed: number;
  daysInMonth: number;
}

/** In percent, or null where nothing is aimed at. */
export function goalPercent(actual: number, target: number | null): number | null {
  return target ? (actual / target) * 100 : null;
}

export const isGoalMet = (actual: number, target: number | null): boolean =>
  target !== null && target > 0 && actual >= target;

import * as v from 'valibot';
import type { MonthKey } from '../dates/months.ts';
import { centsField, integerFrom, signedCentsField } from '../schema/pieces.ts';

export const monthlyGoalSchema = v.object({
  revenueCents: v.nullable(centsField),
  profitCents: v.nullable(signedCentsField),
  avgTicketCents: v.nullable(centsField),
  ordersCount: v.nullable(integerFrom(0, 1_000_000)),
});
/** Store's goals for a month. Null: no goal for this figure. */
export type GoalTargets = v.InferOutput<typeof monthlyGoalSchema>;

export interface SavedGoal extends GoalTargets {
  month: MonthKey;
}

export interface GoalProgress {
  actual: number;
  /** Estimate for the whole month, from its days so far. Null: it isn't the current month. */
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

/** Returns how much of the goal is reached, in percent. Null: there is no goal. */
export function goalPercent(actual: number, target: number | null): number | null {
  return target ? (actual / target) * 100 : null;
}

export const isGoalMet = (actual: number, target: number | null): boolean =>
  target !== null && target > 0 && actual >= target;

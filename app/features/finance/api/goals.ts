import { keepPreviousData, useQuery } from '@tanstack/react-query';
import type { GoalTargets, MonthKey, MonthlyGoal, SavedGoal } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { saveMerged } from '#core/api/saveMerged.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { financeKeys } from './keys.ts';

/**
 * Loads the goal of a month. While another month loads, `data` still has the goal of the previous one. Its field
 * `month` says which month it belongs to.
 */
export function useGoal(month: MonthKey) {
  return useQuery({
    queryKey: financeKeys.goal(month),
    queryFn: ({ signal }) => api.get<MonthlyGoal>(apiPath`/finance/goals/${month}`, {}, { signal }),
    placeholderData: keepPreviousData,
  });
}

export function useGoalList() {
  return useQuery({
    queryKey: financeKeys.goals,
    queryFn: ({ signal }) => api.get<SavedGoal[]>('/finance/goals', {}, { signal }),
  });
}

export const noTargets: GoalTargets = {
  revenueCents: null,
  profitCents: null,
  avgTicketCents: null,
  ordersCount: null,
};

/**
 * Changes only the targets that the user has typed. The other targets are loaded again before saving, because another
 * user may have changed them.
 */
export function useSaveGoal() {
  return useExclusiveMutation({
    mutationFn: ({ month, typed }: { month: MonthKey; typed: Partial<GoalTargets> }) => {
      const path = apiPath`/finance/goals/${month}`;
      return saveMerged('/finance/goals', (goals: SavedGoal[], seen) => {
        const stored = goals.find((goal) => goal.month === month);
        return api.put<MonthlyGoal>(path, { ...noTargets, ...stored, ...typed }, { seen });
      });
    },
    meta: {
      changes: changedBy.finance,
      record: (goal: MonthlyGoal) => [financeKeys.goal(goal.month), goal] as const,
    },
  });
}

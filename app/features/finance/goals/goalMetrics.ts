/*
 * Defines the goal metrics in the order of their cards and compares targets over the same list, so
 * a metric added here is both shown and compared.
 */
import type { GoalTargets, MonthlyGoal } from '@torvi/contracts';

interface GoalMetric {
  target: keyof GoalTargets;
  progress: 'revenue' | 'profit' | 'avgTicket' | 'orders';
  label: string;
  hint: string;
}

export const goalMetrics: readonly GoalMetric[] = [
  {
    target: 'revenueCents',
    progress: 'revenue',
    label: 'Faturamento',
    hint: 'Vendas concluídas no mês',
  },
  { target: 'profitCents', progress: 'profit', label: 'Lucro', hint: 'Lucro líquido do DRE' },
  {
    target: 'avgTicketCents',
    progress: 'avgTicket',
    label: 'Ticket médio',
    hint: 'Valor médio por venda',
  },
  { target: 'ordersCount', progress: 'orders', label: 'Pedidos', hint: 'Quantidade de vendas' },
];

/**
 * A null goal equals targets that are all null. An empty form for a month without a goal therefore
 * counts as unchanged.
 */
export const sameTargets = (a: GoalTargets, b: MonthlyGoal['goal']): boolean =>
  goalMetrics.every(({ target }) => a[target] === (b?.[target] ?? null));

import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';
import { dayKeyField, monthKeyField } from '../schema/pieces.ts';

/** What the statement adds up to. Costs and expenses are amounts above 0. */
export interface DreTotals {
  grossRevenueCents: number;
  deductionsCents: number;
  netRevenueCents: number;
  /** What the goods sold had cost. */
  cogsCents: number;
  grossProfitCents: number;
  variableExpensesCents: number;
  contributionMarginCents: number;
  fixedExpensesCents: number;
  operatingResultCents: number;
  financialResultCents: number;
  otherResultCents: number;
  netProfitCents: number;
  grossMarginPercent: number | null;
  netMarginPercent: number | null;
}

/** The lines of the income statement, each with its total. */
export const dreTotalsFields = {
  gross_revenue: 'grossRevenueCents',
  deductions: 'deductionsCents',
  net_revenue: 'netRevenueCents',
  cogs: 'cogsCents',
  gross_profit: 'grossProfitCents',
  variable_expenses: 'variableExpensesCents',
  contribution_margin: 'contributionMarginCents',
  fixed_expenses: 'fixedExpensesCents',
  operating_result: 'operatingResultCents',
  financial: 'financialResultCents',
  other: 'otherResultCents',
  net_profit: 'netProfitCents',
} as const satisfies Record<string, keyof DreTotals>;
export type DreLineKey = keyof typeof dreTotalsFields;

export interface DreLine {
  key: DreLineKey;
  label: string;
  level: 'line' | 'subtotal' | 'total';
  /** Whether it takes away, adds, or may do either. */
  sign: 'negative' | 'positive' | 'either';
  amountCents: number;
  /** Of the gross revenue. */
  percent: number | null;
  note: string | null;
  children?: DreLineDetail[];
}

export interface DreLineDetail {
  key: string;
  label: string;
  amountCents: number;
  percent: number | null;
}

/** Whether the shop earned money: each amount counts when it belongs there, paid or not. */
export interface DreReport {
  label: string;
  from: DayKey;
  to: DayKey;
  lines: DreLine[];
  totals: DreTotals;
  /** As many days before, or the month before. Null when nothing happened then. */
  previous: { from: DayKey; to: DayKey; totals: DreTotals } | null;
  /** In percent. */
  variation: {
    grossProfit: number | null;
    operatingResult: number | null;
    netProfit: number | null;
  };
  taxes: { source: 'entries' | 'estimate' | 'none'; percent: number | null; amountCents: number };
  info: {
    itemsWithoutCost: { count: number; revenueCents: number };
    outsideResultByCategory: { categoryId: string | null; name: string; amountCents: number }[];
    investmentsCents: number;
  };
  breakEvenRevenueCents: number | null;
  breakEvenNote: string;
  /** Says that the current month, which is part of the period, isn't over. Null: it is over, or not part of it. */
  runningMonthNote: string | null;
  notes: string[];
}

/** A month, or two days that are both included. Without any of them, this month. */
export const dreQuerySchema = v.object({
  month: v.optional(monthKeyField),
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
});
export type DreQuery = v.InferInput<typeof dreQuerySchema>;

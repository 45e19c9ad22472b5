import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';
import { dayKeyField, monthKeyField } from '../schema/pieces.ts';

/** Totals of the income statement. Costs and expenses are positive amounts. */
export interface DreTotals {
  grossRevenueCents: number;
  deductionsCents: number;
  netRevenueCents: number;
  /** Cost of the goods sold. */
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

/** Fields of `DreTotals` that contain the amounts of the income statement's lines, by the key of the line. */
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
  /** Whether the line is subtracted, added, or can be either. */
  sign: 'negative' | 'positive' | 'either';
  amountCents: number;
  /** Percentage of the gross revenue. Null: there was no revenue. */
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

/** Income statement ("DRE") of a period. An expense for March counts in March, even if it is paid in April. */
export interface DreReport {
  label: string;
  from: DayKey;
  to: DayKey;
  lines: DreLine[];
  totals: DreTotals;
  /**
   * Totals of the previous month, or of an equally long period before this one. Null: there were no sales or entries.
   */
  previous: { from: DayKey; to: DayKey; totals: DreTotals } | null;
  /** Changes from the previous period in percent. */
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
  /**
   * Warning that the current month isn't over and its result will change. Null: the period doesn't include the current
   * month.
   */
  runningMonthNote: string | null;
  notes: string[];
}

/** Either a month, or the first and the last day of a period. Without any of them, the current month is used. */
export const dreQuerySchema = v.object({
  month: v.optional(monthKeyField),
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
});
export type DreQuery = v.InferInput<typeof dreQuerySchema>;

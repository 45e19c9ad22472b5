import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';
import type { MonthKey } from '../dates/months.ts';
import { monthKeyField } from '../schema/pieces.ts';
import type { AccountOverview } from './account.ts';
import type { DreGroup } from './categories.ts';
import type { EntryDateField } from './entries.ts';
import type { EntryType } from './entryTypes.ts';
import type { GoalProgress, MonthlyGoal } from './goals.ts';

/** Heading of a section in the monthly report: a question, and an explanation of how the figures are calculated. */
interface Question {
  title: string;
  explanation: string;
}

export interface CountedMoney {
  count: number;
  amountCents: number;
}

/** Sales of the month, whether or not they are paid. */
export interface SoldAnswer extends Question {
  /** Sales minus returns. */
  salesCents: number;
  ordersCount: number;
  avgTicketCents: number;
  receivedCents: number;
  toReceiveCents: number;
  /** Part of the sales that customers no longer have to pay, because the store has reduced their debt. */
  forgivenCents: number;
  /** Expected money by payment method. `until` is the last day on which some of it is expected. */
  reasons: { key: string; label: string; until?: DayKey | null; amountCents: number }[];
  returnsCents: number;
  /** Orders of the month that aren't completed yet. */
  inProgress: { count: number; totalCents: number };
}

/** Money that was received and paid in the month. */
export interface CashAnswer extends Question {
  inCents: number;
  outCents: number;
  netCents: number;
  salesInCents: number;
  fiadoInCents: number;
  otherInCents: number;
  expensesOutCents: number;
  cardFeesOutCents: number;
  /** Bills of earlier months that were paid in this month. */
  lateBills: CountedMoney;
  earlyBills: CountedMoney;
  /**
   * Money from customer payments, such as card payments, that reaches the store's accounts between tomorrow and the end
   * of the month.
   */
  scheduledRestOfMonthCents: number;
}

/** Profit of the month, as in the income statement. */
export interface ResultAnswer extends Question {
  netProfitCents: number;
  grossRevenueCents: number;
  operatingResultCents: number;
  netMarginPercent: number | null;
}

/**
 * Unpaid bills as of today, by due date. Each bill is counted in only one of `overdue`, `next7Days` and `restOfMonth`.
 */
export interface OpenBills {
  overdue: CountedMoney & { oldestDueDate: DayKey | null };
  /** Bills due today or in the next six days. */
  next7Days: CountedMoney;
  restOfMonth: CountedMoney & { from: DayKey | null; to: DayKey | null };
  /** Total of all unpaid bills, including those due in later months. */
  totalOpenCents: number;
}

export interface OpenReceivables extends CountedMoney {
  overdueCount: number;
  overdueCents: number;
  oldestOverdueDate: DayKey | null;
}

export interface XrayGoalItem extends GoalProgress {
  target: number | null;
  percent: number | null;
  achieved: boolean;
}

export interface XrayGoal
  extends Pick<MonthlyGoal, 'goal' | 'daysElapsed' | 'daysInMonth'>,
    Record<'revenue' | 'profit' | 'avgTicket' | 'orders', XrayGoalItem> {}

/** Check for missing or wrong data that distorts the month's figures, such as products without a cost. */
export interface XrayCheck {
  key: string;
  label: string;
  description: string;
  severity: 'ok' | 'warning' | 'info';
  /** Number of problems found. */
  count: number;
  amountCents?: number;
  /** Screen on which the user can correct the data. */
  target: {
    screen:
      | 'products'
      | 'stock'
      | 'payment_settings'
      | 'entries'
      | 'cash_sessions'
      | 'orders'
      | 'accounts';
    params?: {
      type?: EntryType;
      categoryId?: string;
      dreGroup?: DreGroup;
      dateField?: EntryDateField;
      from?: DayKey;
      to?: DayKey;
    };
  };
}

export interface XrayReport {
  month: MonthKey;
  isCurrentMonth: boolean;
  sold: SoldAnswer;
  cash: CashAnswer;
  result: ResultAnswer;
  bills: OpenBills;
  balances: AccountOverview & { asOf: DayKey };
  receivables: OpenReceivables;
  goal: XrayGoal;
  checks: XrayCheck[];
}

/** Month of the report. Absent: the current month. */
export const xrayQuerySchema = v.object({ month: v.optional(monthKeyField) });

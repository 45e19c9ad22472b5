import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';
import type { MonthKey } from '../dates/months.ts';
import { monthKeyField } from '../schema/pieces.ts';
import type { AccountOverview } from './account.ts';
import type { DreGroup } from './categories.ts';
import type { EntryDateField } from './entries.ts';
import type { EntryType } from './entryTypes.ts';
import type { GoalProgress, MonthlyGoal } from './goals.ts';

/** A question about the month, and the rule by which its answer counts. */
interface Question {
  title: string;
  explanation: string;
}

export interface CountedMoney {
  count: number;
  amountCents: number;
}

/** What the shop sold, whenever the money comes. */
export interface SoldAnswer extends Question {
  /** Without what was given back. */
  salesCents: number;
  ordersCount: number;
  avgTicketCents: number;
  receivedCents: number;
  toReceiveCents: number;
  /** Struck off customers' accounts: it never comes. */
  forgivenCents: number;
  /** Why some of it is still to come, and until when. */
  reasons: { key: string; label: string; until?: DayKey | null; amountCents: number }[];
  returnsCents: number;
  /** Orders that are no sales yet. */
  inProgress: { count: number; totalCents: number };
}

/** What reached and left the accounts, whatever it was for. */
export interface CashAnswer extends Question {
  inCents: number;
  outCents: number;
  netCents: number;
  salesInCents: number;
  fiadoInCents: number;
  otherInCents: number;
  expensesOutCents: number;
  cardFeesOutCents: number;
  /** Paid in this month, but of an earlier one. */
  lateBills: CountedMoney;
  earlyBills: CountedMoney;
  /** What customers have paid already and still lands in this month. */
  scheduledRestOfMonthCents: number;
}

/** What the month earned, as the income statement says it. */
export interface ResultAnswer extends Question {
  netProfitCents: number;
  grossRevenueCents: number;
  operatingResultCents: number;
  netMarginPercent: number | null;
}

/** Open bills of today, each in one band. */
export interface OpenBills {
  overdue: CountedMoney & { oldestDueDate: DayKey | null };
  /** Today is the first of them. */
  next7Days: CountedMoney;
  restOfMonth: CountedMoney & { from: DayKey | null; to: DayKey | null };
  /** All open bills, those of later months too. */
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

/** Something that makes the figures of a month differ from the shop. */
export interface XrayCheck {
  key: string;
  label: string;
  description: string;
  severity: 'ok' | 'warning' | 'info';
  /** 0 where nothing is amiss. */
  count: number;
  amountCents?: number;
  /** Where it can be mended. */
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

/** Without a month, this one. */
export const xrayQuerySchema = v.object({ month: v.optional(monthKeyField) });

/*
 * Builds the report of one month from records that other modules read. The profit figures are
 * calculated once and passed on to the sales, the goal and the checks, so these parts can't
 * disagree. Two kinds of time meet here: sales, cash and result belong to the month asked for,
 * while balances, open bills and expected income show the store as it is today. Days are text in
 * the form year-month-day, so comparing and sorting them as text puts them in order of time.
 */
import {
  addDays,
  type CashAnswer,
  type DayKey,
  earlierDay,
  goalPercent,
  isGoalMet,
  joined,
  type MonthKey,
  type MonthlyGoal,
  monthOf,
  monthRange,
  type OpenBills,
  type OpenReceivables,
  sumOf,
  todayInZone,
  type XrayGoal,
  type XrayReport,
} from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import type { StoredStore } from '../../stores/stores.ts';
import { accountOverview } from '../accountRecord.ts';
import { bookedWhere, receivedIn } from '../balances.ts';
import { entries } from '../entries.ts';
import { monthlyGoal } from '../goals/goals.ts';
import { percentOfRevenue, profitFigures, runningMonthNote } from './incomeStatement.ts';
import { moneyInAndOut } from './moneySummary.ts';
import { soldAnswer } from './soldAnswer.ts';
import { xrayChecks } from './xrayChecks.ts';

/** Returns the overview of a month: its sales, the money that came in and went out, and the profit. */
export function xrayOf(db: Db, store: StoredStore, month: MonthKey): XrayReport {
  // The day is read once, in the store's time zone, and handed to the parts below. Asking again
  // could give another day around midnight.
  const today = todayInZone(store.timezone);
  const isCurrentMonth = month === monthOf(today);
  const earned = profitFigures(db, store, monthRange(month));
  // The unpaid sales are taken out of the answer about sales because they are shown as one of the
  // checks.
  const { unpaid, ...sold } = soldAnswer(db, store, month, earned.sales);
  const { netProfitCents, grossRevenueCents, operatingResultCents } = earned.totals;
  const balances = accountOverview(db, store, false);
  // One query serves both the bills and the expected income. It isn't limited to the month of the
  // report.
  const open = openEntries(db, store.id);
  return {
    month,
    isCurrentMonth,
    sold,
    cash: cashAnswer(db, store.id, month, today),
    result: {
      title: 'Quanto sobrou de verdade?',
      explanation: joined(' ', [
        'Conta cada custo no mês a que pertence, pago ou não.',
        isCurrentMonth && netProfitCents < 0 && runningMonthNote,
      ]),
      netProfitCents,
      grossRevenueCents,
      operatingResultCents,
      // Two decimals, since the app shows the margin in reais and cents of each R$ 100 sold.
      netMarginPercent: percentOfRevenue(netProfitCents, grossRevenueCents, 2),
    },
    bills: billsOf(open, today),
    balances: { ...balances, asOf: today },
    receivables: receivablesOf(open, today),
    goal: goalOf(monthlyGoal(db, store, month, earned)),
    checks: xrayChecks(db, store, { month, earned, unpaid, accounts: balances.accounts }),
  };
}

function cashAnswer(db: Db, companyId: string, month: MonthKey, today: DayKey): CashAnswer {
  const { from, to } = monthRange(month);
  const next = addDays(to, 1);
  // Money counts up to and including today. On 18 March the end of March's range is the 19th, and
  // for a past month it is the first day of the next one. A month that hasn't begun gets an end
  // before its start and so no money.
  const paidOn = { from, before: earlierDay(next, addDays(today, 1)) };
  const { inCents, outCents, sales, fiado, other } = moneyInAndOut(db, companyId, paidOn);
  // Selects expenses paid within the month by the month they belong to: those from before it were
  // paid late, and those from after it early.
  const billsOfMonths = (competence: { from?: DayKey; before?: DayKey }) => {
    const bills = bookedWhere(db, companyId, {
      paidOn,
      transferId: null,
      type: 'expense',
      competence,
    });
    // Expenses are booked as negative cents, so the sign is turned. For an empty list that gives
    // −0, and adding 0 makes it a plain 0.
    return { count: sumOf(bills, ({ count }) => count), amountCents: -sumOf(bills, centsOf) + 0 };
  };

  // Begins tomorrow, as today's money is already in the amounts above. On the last day of the
  // month the range is empty.
  const restOfMonth = { from: addDays(today, 1), before: next };
  // The card fees are what is left of all outgoing money after the other expenses: 27,499 − 27,000
  // = 499.
  return {
    title: 'Quanto ficou do que entrou?',
    explanation: 'Conta o dinheiro no dia em que entrou ou saiu.',
    inCents,
    outCents,
    netCents: inCents - outCents,
    salesInCents: sales.inCents,
    fiadoInCents: fiado.inCents,
    otherInCents: other.inCents,
    expensesOutCents: other.outCents,
    cardFeesOutCents: outCents - other.outCents,
    lateBills: billsOfMonths({ before: from }),
    earlyBills: billsOfMonths({ from: next }),
    scheduledRestOfMonthCents:
      month === monthOf(today) ? sumOf(receivedIn(db, companyId, restOfMonth), centsOf) : 0,
  };
}

const centsOf = ({ cents }: { cents: number }) => cents;

/** Adds up all unpaid bills and expected income by due day, the earliest first. */
function openEntries(db: Db, companyId: string) {
  // Each row stands for one due day and one type, with the number of entries and their sum. The
  // search for the oldest overdue day relies on this order.
  return entries
    .groups(db, { companyId, status: 'pending' }, { by: ['dueDate', 'type'], sum: ['amountCents'] })
    .sort((a, b) => a.dueDate.localeCompare(b.dueDate));
}

type OpenEntries = ReturnType<typeof openEntries>;

function billsOf(open: OpenEntries, today: DayKey): OpenBills {
  const bills = open.filter(({ type }) => type === 'expense');
  // The first day is included and the last one isn't, so neighboring periods share no bill.
  const between = (from: DayKey, before: DayKey) =>
    counted(bills.filter(({ dueDate }) => dueDate >= from && dueDate < before));
  // Seven days including today: from 18 March this is the 25th, the first day after the week.
  const later = addDays(today, 7);
  const { to } = monthRange(monthOf(today));
  // This is the month of today, not that of the report. From 30 March the week ends in April, so
  // there is no rest to name and both dates are null.
  const rest = later <= to ? { from: later, to } : { from: null, to: null };
  // An empty text sorts before any day, so the overdue bills have no lower limit. The total also
  // includes bills due after this month, so it can exceed the three parts.
  return {
    overdue: { ...between('', today), oldestDueDate: firstBefore(bills, today) },
    next7Days: between(today, later),
    restOfMonth: { ...between(later, addDays(to, 1)), ...rest },
    totalOpenCents: counted(bills).amountCents,
  };
}

function receivablesOf(open: OpenEntries, today: DayKey): OpenReceivables {
  const income = open.filter(({ type }) => type === 'income');
  // Overdue income is a part of the total and is not taken off it.
  const overdue = counted(income.filter(({ dueDate }) => dueDate < today));
  return {
    ...counted(income),
    overdueCount: overdue.count,
    overdueCents: overdue.amountCents,
    oldestOverdueDate: firstBefore(income, today),
  };
}

/**
 * Adds up the counts of the rows, because one row can stand for several entries of the same day.
 */
const counted = (days: OpenEntries) => ({
  count: sumOf(days, ({ count }) => count),
  amountCents: sumOf(days, ({ amountCents }) => amountCents),
});

/**
 * The first match is the oldest only because the rows are sorted by day. It is null when nothing
 * is overdue.
 */
const firstBefore = (days: OpenEntries, today: DayKey) =>
  days.find(({ dueDate }) => dueDate < today)?.dueDate ?? null;

function goalOf(reached: MonthlyGoal): XrayGoal {
  const { goal, daysElapsed, daysInMonth } = reached;
  // Without a goal, or without this figure in it, the target is null. The actual and projected
  // values are still returned.
  const item = (name: 'revenue' | 'profit' | 'avgTicket' | 'orders', target: number | null) => {
    const { actual, projected } = reached[name];
    const percent = goalPercent(actual, target);
    return { target, actual, projected, percent, achieved: isGoalMet(actual, target) };
  };
  return {
    goal,
    revenue: item('revenue', goal?.revenueCents ?? null),
    profit: item('profit', goal?.profitCents ?? null),
    avgTicket: item('avgTicket', goal?.avgTicketCents ?? null),
    orders: item('orders', goal?.ordersCount ?? null),
    daysElapsed,
    daysInMonth,
  };
}

/*
 * Projects the balance of a store day by day, starting today. `expectedIn` turns open entries,
 * card takings, pending charges and recurring bills without an entry into amounts with a day and a
 * source. `cashflow` adds them up per day and source, then carries the balance of the accounts
 * forward through the days. Late income and customer debts don't enter the balance and are
 * reported separately.
 */
import {
  addDays,
  type CashflowDay,
  type CashflowProjection,
  type DayKey,
  localDayKey,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import { customers } from '../../customers/customers.ts';
import type { Db } from '../../database/database.ts';
import { charges } from '../../payments/charges.ts';
import type { StoredStore } from '../../stores/stores.ts';
import { accountOverview } from '../accountRecord.ts';
import { entries } from '../entries.ts';
import { occurrencesIn, withoutBill } from '../recurrences/occurrences.ts';
import { recurrences } from '../recurrences/recurrences.ts';
import { takings } from '../takings.ts';

/** Kind of expected income or expense. Each kind has its own field in `CashflowDay`. */
type Source = Exclude<
  keyof CashflowDay,
  'date' | 'balanceCents' | 'inCents' | 'outCents' | 'netCents'
>;

/**
 * These two lists decide the sign: amounts carry no direction of their own. A source that is in
 * neither list would appear in its day without changing the balance.
 */
const incoming: readonly Source[] = [
  'receivablesCents',
  'cardReceivablesCents',
  'pendingChargesCents',
  'recurrencesInCents',
];
const outgoing: readonly Source[] = [
  'overduePayablesCents',
  'payablesCents',
  'recurrencesOutCents',
];

interface Expected {
  day: DayKey;
  source: Source;
  cents: number;
}

/**
 * `days` must be at least 1, because the search for the lowest day fails on an empty series.
 */
export function cashflow(db: Db, store: StoredStore, days: number): CashflowProjection {
  const from = todayInZone(store.timezone);
  // Today is the first day, so 60 days end on day 59.
  const to = addDays(from, days - 1);
  const byDay = new Map<DayKey, Map<Source, number>>();
  for (const { day, source, cents } of expectedIn(db, store, from, to)) {
    const amounts = byDay.get(day) ?? new Map<Source, number>();
    // `Map.set` returns the map itself, so this stores the inner map and adds to its amount in one
    // step.
    byDay.set(day, amounts.set(source, (amounts.get(source) ?? 0) + cents));
  }

  const startingBalanceCents = accountOverview(db, store, false).totalBalanceCents;
  // Carried from one day to the next while the series is built, so the days have to be worked out
  // in ascending order.
  let balanceCents = startingBalanceCents;
  const series = Array.from({ length: days }, (_, index): CashflowDay => {
    const date = addDays(from, index);
    const amounts = byDay.get(date);
    const of = (source: Source) => amounts?.get(source) ?? 0;
    const [inCents, outCents] = [sumOf(incoming, of), sumOf(outgoing, of)];
    balanceCents += inCents - outCents;
    return {
      date,
      balanceCents,
      inCents,
      outCents,
      netCents: inCents - outCents,
      receivablesCents: of('receivablesCents'),
      cardReceivablesCents: of('cardReceivablesCents'),
      pendingChargesCents: of('pendingChargesCents'),
      recurrencesInCents: of('recurrencesInCents'),
      overduePayablesCents: of('overduePayablesCents'),
      payablesCents: of('payablesCents'),
      recurrencesOutCents: of('recurrencesOutCents'),
    };
  });

  // The strict comparison keeps the earliest day when several share the lowest balance.
  const lowest = series.reduce((low, day) => (day.balanceCents < low.balanceCents ? day : low));
  const total = (field: 'inCents' | 'outCents') => sumOf(series, (day) => day[field]);
  return {
    from,
    to,
    startingBalanceCents,
    totals: { inCents: total('inCents'), outCents: total('outCents') },
    lowest: { date: lowest.date, balanceCents: lowest.balanceCents },
    negative: lowest.balanceCents < 0,
    firstNegativeDate: series.find((day) => day.balanceCents < 0)?.date ?? null,
    series,
    notes: [
      'Contas a pagar e a receber entram no dia do vencimento. As contas a pagar já vencidas contam hoje.',
      'Vendas no cartão entram no dia em que a operadora deposita, já sem a taxa.',
      'Despesas e receitas fixas que ainda não foram lançadas também entram.',
      'Vendas que ainda vão acontecer não entram.',
    ],
    excluded: excludedOn(db, store, from),
  };
}

function expectedIn(db: Db, store: StoredStore, from: DayKey, to: DayKey): Expected[] {
  const companyId = store.id;
  // `before` leaves out its own day, so the limit is the day after `to`.
  const until = addDays(to, 1);
  // There is no lower limit for the due day, so overdue entries are included. Grouping gives one
  // sum per day and type.
  const open = entries
    .groups(
      db,
      { companyId, status: 'pending', dueDate: { before: until } },
      { by: ['dueDate', 'type'], sum: ['amountCents'] },
    )
    .flatMap(({ dueDate, type, amountCents: cents }): Expected[] => {
      const isLate = dueDate < from;
      // Late income is left out, since nobody knows when it will come. `excludedOn` reports its
      // sum instead.
      if (type === 'income')
        return isLate ? [] : [{ day: dueDate, source: 'receivablesCents', cents }];
      // A late expense is still owed, so it moves to today. On its own day it would be outside the
      // series and get lost.
      return isLate
        ? [{ day: from, source: 'overduePayablesCents', cents }]
        : [{ day: dueDate, source: 'payablesCents', cents }];
    });
  // Starts tomorrow. For takings that land today, the projection relies on the starting balance.
  const later = { from: addDays(from, 1), before: until };
  const cards = takings
    .groups(db, { companyId, landsOn: later }, { by: ['landsOn'], sum: ['netCents'] })
    .map(
      ({ landsOn, netCents }): Expected => ({
        day: landsOn,
        source: 'cardReceivablesCents',
        cents: netCents,
      }),
    );
  const online = charges
    .find(db, { companyId, status: 'pending' })
    .map(({ amountCents, expiresAt }): Expected => {
      // A charge counts on the day it expires, in the store's time zone. Without an expiry, or
      // with one that has passed, it counts today.
      const day = expiresAt ? localDayKey(expiresAt, store.timezone) : from;
      return { day: day < from ? from : day, source: 'pendingChargesCents', cents: amountCents };
    })
    .filter(({ day }) => day <= to);
  return [...open, ...cards, ...online, ...repeatedIn(db, companyId, from, to)];
}

/**
 * Returns the expected amounts of recurring bills that haven't been created yet. Bills that exist are counted as
 * entries.
 */
function repeatedIn(db: Db, companyId: string, from: DayKey, to: DayKey): Expected[] {
  // `billed` also has the keys of bills that a user deleted, so those aren't expected again.
  return recurrences.find(db, { companyId, isActive: true }).flatMap((recurrence) =>
    withoutBill(occurrencesIn(recurrence, from, to), recurrence.billed).map(
      ({ dueDate }): Expected => ({
        day: dueDate,
        source: recurrence.type === 'income' ? 'recurrencesInCents' : 'recurrencesOutCents',
        cents: recurrence.amountCents,
      }),
    ),
  );
}

function excludedOn(db: Db, { id: companyId }: StoredStore, today: DayKey) {
  // An empty `by` gives one sum over all matching entries. Without a match there may be no row,
  // hence the fallback to 0 below.
  const [late] = entries.groups(
    db,
    { companyId, status: 'pending', type: 'income', dueDate: { before: today } },
    { by: [], sum: ['amountCents'] },
  );
  // A negative balance is what a customer owes. Customers with credit are left out, so they don't
  // reduce the debt of others.
  const [owed] = customers.groups(
    db,
    { companyId, balanceCents: { before: 0 } },
    { by: [], sum: ['balanceCents'] },
  );
  // Subtracting from 0 turns −5,000 into 5,000, and gives 0 rather than −0 when nobody owes
  // anything.
  return {
    overdueReceivablesCents: late?.amountCents ?? 0,
    fiadoOutstandingCents: 0 - (owed?.balanceCents ?? 0),
  };
}

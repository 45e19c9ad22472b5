/*
 * Connects the addresses of four financial reports with the functions that work them out. All of
 * them need the same permission and report on the current store, whose time zone decides which
 * month is the default.
 */
import {
  cashflowQuerySchema,
  dreQuerySchema,
  monthOf,
  periodQuerySchema,
  todayInZone,
  xrayQuerySchema,
} from '@torvi/contracts';
import { endpoint } from '../../server/endpoint.ts';
import { spanOf } from '../../server/spanOf.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { cashflow } from './cashflow.ts';
import { incomeStatement } from './incomeStatement.ts';
import { moneySummary } from './moneySummary.ts';
import { xrayOf } from './xray.ts';

const access = 'finance.view';

export const financeReportEndpoints = [
  endpoint('GET /finance/cashflow', { access, query: cashflowQuerySchema }, (call) =>
    cashflow(call.db, currentStore(call), call.query.days),
  ),

  endpoint('GET /finance/dre', { access, query: dreQuerySchema }, (call) => {
    const store = currentStore(call);
    const { month, from, to } = call.query;
    // A range counts only if both days are there and in order. Otherwise the statement covers a
    // month: the one asked for, or that of `from`, or the current one. So
    // `from=2026-03-20&to=2026-03-01` gives March.
    const isRange = from && to && from <= to;
    const asked = isRange
      ? { from, to }
      : { month: month ?? monthOf(from ?? todayInZone(store.timezone)) };
    return incomeStatement(call.db, store, asked);
  }),

  endpoint('GET /finance/summary', { access, query: periodQuerySchema }, (call) => {
    const store = currentStore(call);
    return moneySummary(call.db, store.id, spanOf(store, call.query));
  }),

  endpoint('GET /finance/xray', { access, query: xrayQuerySchema }, (call) => {
    const store = currentStore(call);
    return xrayOf(call.db, store, call.query.month ?? monthOf(todayInZone(store.timezone)));
  }),
];

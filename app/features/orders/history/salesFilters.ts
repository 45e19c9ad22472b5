import {
  addDays,
  type DayKey,
  faultsIn,
  groupedBy,
  isFixedPeriod,
  localDayKey,
  type OrderListItem,
  orderListQuerySchema,
  PERIOD_LABELS,
  type PeriodPreset,
  periodRange,
  sumOf,
} from '@torvi/contracts';
import type { OrderFilters } from '../api/orders.ts';
import { soldCentsOf } from '../shared/orderFacts.ts';

type SalesPeriod = 'all' | PeriodPreset;

export const salesPeriods: readonly { value: SalesPeriod; tab: string; label: string }[] = [
  { value: 'all', tab: 'Tudo', label: 'Todo o período' },
  { value: 'today', tab: 'Hoje', label: PERIOD_LABELS.today },
  { value: 'yesterday', tab: 'Ontem', label: PERIOD_LABELS.yesterday },
  { value: '7d', tab: '7 dias', label: PERIOD_LABELS['7d'] },
  { value: '30d', tab: '30 dias', label: PERIOD_LABELS['30d'] },
  { value: 'this_month', tab: 'Este mês', label: PERIOD_LABELS.this_month },
  { value: 'last_month', tab: 'Mês passado', label: PERIOD_LABELS.last_month },
  { value: '90d', tab: '90 dias', label: PERIOD_LABELS['90d'] },
  { value: 'this_year', tab: 'Este ano', label: PERIOD_LABELS.this_year },
  { value: 'custom', tab: 'Personalizado', label: PERIOD_LABELS.custom },
];

/** Filters of the sales history, which are stored in the URL. Empty strings don't filter. */
export interface SalesFilters {
  period: SalesPeriod;
  /** First and last day of a custom period. Empty: not chosen yet, or the period isn't a custom one. */
  from: DayKey;
  to: DayKey;
  method: string;
  seller: string;
  status: string;
}

const endedStatuses = ['completed', 'canceled'];

export const allSales: SalesFilters = {
  period: 'all',
  from: '',
  to: '',
  method: '',
  seller: '',
  status: 'all',
};

/**
 * Reads the filters from the URL. Values that the server would refuse are ignored, for example those of an old link.
 */
export function readSalesFilters(params: URLSearchParams): SalesFilters {
  const asked = {
    from: params.get('de') ?? '',
    to: params.get('ate') ?? '',
    paymentMethod: params.get('pagamento') ?? '',
    sellerId: params.get('vendedor') ?? '',
  };
  const faults = faultsIn(orderListQuerySchema, asked);
  const known = (name: keyof typeof asked) => (Object.hasOwn(faults, name) ? '' : asked[name]);

  const [from, to] = [known('from'), known('to')];
  const hasDays = from !== '' && to !== '' && from <= to;
  // A custom period may have no dates yet: the user selects the period first, and then its dates.
  const isUnset = asked.from === '' && asked.to === '';
  const period = params.get('periodo');
  const isCustom = period === 'custom' && (hasDays || isUnset);
  return {
    period: isCustom || isFixedPeriod(period) ? period : 'all',
    from: hasDays ? from : '',
    to: hasDays ? to : '',
    method: known('paymentMethod'),
    seller: known('sellerId'),
    status: endedStatuses.find((status) => status === params.get('situacao')) ?? 'all',
  };
}

/** Returns the query parameters for the URL. Filters with their default value are left out. */
export function writeSalesFilters(filters: SalesFilters): Record<string, string> {
  const { period, from, to, method, seller, status } = filters;
  const isCustom = period === 'custom';
  const entries = {
    periodo: period === 'all' ? '' : period,
    de: isCustom ? from : '',
    ate: isCustom ? to : '',
    pagamento: method,
    vendedor: seller,
    situacao: status === 'all' ? '' : status,
  };
  return Object.fromEntries(Object.entries(entries).filter(([, value]) => value !== ''));
}

/** Returns the first and last day of the period. Undefined: sales of all days are shown. */
export function salesDays(
  { period, from, to }: SalesFilters,
  today: DayKey,
): { from: DayKey; to: DayKey } | undefined {
  if (period === 'all') return undefined;
  if (period === 'custom') return from && to ? { from, to } : undefined;
  // `today` is a date without a time, which `periodRange` reads as midnight in UTC. So the range must be calculated in
  // UTC too.
  const range = periodRange(period, 'UTC', today);
  return { from: range.from, to: addDays(range.to, -1) };
}

export const countFilters = ({ method, seller, status, period }: SalesFilters) =>
  [method !== '', seller !== '', status !== 'all', period === 'custom'].filter(Boolean).length;

export function salesQuery(
  filters: SalesFilters,
  { today, search, seesAll }: { today: DayKey; search: string; seesAll: boolean },
): OrderFilters {
  const { method, seller, status } = filters;
  const wanted = {
    sort: 'recent',
    q: search,
    ...salesDays(filters, today),
    paymentMethod: method,
    sellerId: seesAll ? seller : '',
    status: status === 'all' ? '' : status,
  };
  // The type assertion is safe, because `readSalesFilters` has removed invalid values.
  return Object.fromEntries(Object.entries(wanted).filter(([, value]) => value)) as OrderFilters;
}

interface SalesDay {
  day: DayKey;
  orders: OrderListItem[];
  /** Number of sales. Canceled sales, and sales whose pieces were all returned, don't count. */
  count: number;
  totalCents: number;
}

export const momentOf = ({ completedAt, createdAt }: OrderListItem) => completedAt ?? createdAt;

/** Groups sales by the day of their completion. Sales that were never completed are grouped by the day of creation. */
export function groupByDay(orders: readonly OrderListItem[], zone: string): SalesDay[] {
  const days = groupedBy(orders, (order) => localDayKey(momentOf(order), zone));
  return Array.from(days, ([day, ofDay]) => {
    const sold = ofDay.filter(({ status }) => status !== 'canceled');
    return {
      day,
      orders: ofDay.sort((a, b) => Date.parse(momentOf(b)) - Date.parse(momentOf(a))),
      count: sold.filter(({ isUndone }) => !isUndone).length,
      totalCents: sumOf(sold, soldCentsOf),
    };
  });
}

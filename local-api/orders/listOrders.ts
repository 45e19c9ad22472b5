import {
  normalizeSearch,
  type OrderListItem,
  type OrderListQuery,
  type OutputOf,
  type orderListQuerySchema,
  type PagedList,
  type SalesSummary,
  sumOf,
} from '@torvi/contracts';
import type { ConditionOf } from '../database/collection.ts';
import { listText } from '../database/where.ts';
import type { Call } from '../server/call.ts';
import { momentsOf } from '../server/lists.ts';
import { currentStore } from '../stores/currentStore.ts';
import { inProgress } from './orderFacts.ts';
import { orderRows, visibleTo } from './orderList.ts';
import { orders } from './orders.ts';

type Query = OutputOf<typeof orderListQuerySchema>;
type Condition = ConditionOf<typeof orders>;

const views: Record<NonNullable<OrderListQuery['view']>, Condition> = {
  all: {},
  orders: { status: inProgress, isConditional: false },
  sales: { status: ['completed', 'canceled'] },
  conditional: { isConditional: true },
};

const payments: Record<NonNullable<OrderListQuery['payment']>, Condition> = {
  paid: { paymentStatus: 'paid' },
  awaiting: { payOnline: true, paymentStatus: ['unpaid', 'partial'] },
  due: { payOnline: false, paymentStatus: ['unpaid', 'partial'] },
};

const deliveries = { pickup: 'pickup', local: 'delivery', shipping: 'shipping' } as const;

/**
 * Returns a page of the orders that the user may see. For sales, also returns the number and total of all that match.
 */
export function listOrders(
  call: Call<unknown, Query>,
): PagedList<OrderListItem> & { summary?: SalesSummary } {
  const { query, db } = call;
  const store = currentStore(call);
  const isHistory = query.view === 'sales';
  const moment = isHistory ? 'happenedAt' : 'createdAt';
  const order = {
    recent: `-${moment}`,
    oldest: moment,
    total_desc: '-totalCents',
    total_asc: 'totalCents',
  } as const;

  const among = [
    visibleTo(call),
    views[query.view],
    { [moment]: momentsOf(query, store.timezone) },
  ];
  const filters = [
    query.payment ? payments[query.payment] : {},
    {
      status: statusesOf(query),
      source: query.source,
      paymentStatus: query.paymentStatus,
      paymentMethods: query.paymentMethod && { lists: query.paymentMethod },
      customerId: query.customerId,
      sellerId: query.sellerId,
      deliveryType: query.delivery && deliveries[query.delivery],
    },
  ];
  const { q: typed = '' } = query;
  const search = { typed, exact: matching(typed), among };
  return orders.search(db, search, (found) => {
    const where = [...among, ...filters, found];
    const shown = { ...query, order: order[query.sort] };
    const page = orders.page(db, where, shown, orderRows(db, store));
    return isHistory ? { ...page, summary: summaryOf(call, where) } : page;
  });
}

/** Adds up the sales of the history. Canceled sales are listed, but don't count. */
function summaryOf(call: Call<unknown, Query>, where: readonly Condition[]): SalesSummary {
  const { paymentMethod } = call.query;
  const seesAll = call.can('sales.view_all');
  const groups = orders.groups(call.db, [...where, { status: { not: 'canceled' } }], {
    // Groups are only formed where the summary needs them, because they take the database longer than one sum.
    by: [
      ...(paymentMethod ? (['paymentMethods'] as const) : []),
      ...(seesAll ? [] : (['sellerId'] as const)),
    ],
    sum: ['salesCount', 'soldCents'],
  });
  const paid = groups.filter(({ soldCents }) => soldCents > 0);
  const sellers = seesAll ? [] : paid.map(({ sellerId }) => sellerId);
  return {
    salesCount: sumOf(groups, ({ salesCount }) => salesCount),
    totalCents: sumOf(groups, ({ soldCents }) => soldCents),
    hasOtherMethods:
      paymentMethod !== undefined &&
      paid.some(({ paymentMethods }) => paymentMethods !== listText([paymentMethod])),
    hasSiteSales: sellers.includes(null),
    hasSalesForColleagues: sellers.some((id) => id !== null && id !== call.member.userId),
  };
}

/**
 * Returns a database filter that finds orders by a search text. Words of one or two letters can be sizes. They must begin
 * a word, or "GG" would find every legging.
 */
function matching(typed: string): Condition {
  const number = numberOf(typed);
  if (number !== -1) return { anyOf: [{ number }, { words: { has: typed } }] };
  const words = normalizeSearch(typed).split(' ').filter(Boolean);
  return {
    allOf: words.map((word) =>
      word.length > 2
        ? { words: { has: word } }
        : { anyOf: [{ words: { hasAny: [` ${word}`] } }, { variants: { hasAny: [` ${word} `] } }] },
    ),
  };
}

function statusesOf({ status, statuses }: Query): Condition['status'] {
  if (status) return status;
  return statuses ? (statuses.split(',') as (typeof inProgress)[number][]) : undefined;
}

/** Returns the order number that a search text means, with or without "#". -1: the text isn't a number. */
export const numberOf = (typed: string) =>
  /^#?\d+$/.test(typed) ? Number(typed.replace('#', '')) : -1;

import {
  addDays,
  type Customer,
  type CustomerListFilter,
  type CustomerListSort,
  type customerListQuerySchema,
  normalizeTaxId,
  type OutputOf,
  type PagedList,
  startOfDayInZone,
  todayInZone,
} from '@torvi/contracts';
import type { ConditionOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { customerRecord } from './customerRecord.ts';
import { customers } from './customers.ts';

type Query = OutputOf<typeof customerListQuerySchema>;
type Condition = ConditionOf<typeof customers>;

interface Place {
  storeId: string;
  timezone: string;
}

export function customerPage(
  db: Db,
  { storeId, timezone }: Place,
  query: Query,
): PagedList<Customer> {
  const today = todayInZone(timezone);
  const longAgo = new Date(startOfDayInZone(addDays(today, -60), timezone)).toISOString();
  const { q: typed = '' } = query;
  const ofStore = { companyId: storeId, isListed: true };
  const search = {
    typed,
    exact: matching(typed),
    bySound: true,
    among: [ofStore],
  };
  return customers.search(db, search, (found) => {
    const asked = [
      ofStore,
      found,
      query.withBalance ? { balanceCents: { not: 0 } } : {},
      filters[query.filter]({ today, longAgo }),
    ];
    return customers.page(db, asked, { ...query, order: orders[query.sort] }, customerRecord);
  });
}

/**
 * Returns a database filter that finds customers by a search text. Phones and documents are found with or without
 * punctuation: "(11) 98765" and "1198765" give the same result.
 */
function matching(typed: string): Condition {
  const number = /\d/.test(typed) ? normalizeTaxId(typed) : '';
  const isText = { text: { has: typed } };
  return { anyOf: number === '' ? [isText] : [isText, { numbers: { has: number } }] };
}

interface Times {
  today: string;
  longAgo: string;
}

const filters: Readonly<Record<CustomerListFilter, (times: Times) => Condition>> = {
  all: () => ({}),
  debtors: () => ({ balanceCents: { before: 0 } }),
  with_credit: () => ({ balanceCents: { from: 1 } }),
  inactive_60d: ({ longAgo }) => ({
    anyOf: [{ lastPurchaseAt: null }, { lastPurchaseAt: { before: longAgo } }],
  }),
  birthdays_month: ({ today }) => bornIn(Number(today.slice(5, 7))),
};

export function bornIn(month: number): Condition {
  const [from, before] = [month, month + 1].map((each) => String(each).padStart(2, '0'));
  return { birthday: { from, before } };
}

const orders = {
  name: 'name',
  recent: ['-createdAt', 'name'],
  top_spent: ['-totalSpentCents', 'name'],
  balance_asc: ['balanceCents', 'name'],
  last_purchase: ['-lastPurchaseAt', 'name'],
} as const satisfies Record<CustomerListSort, unknown>;

import {
  addDays,
  type Customer,
  type CustomerListFilter,
  type CustomerListSort,
  type customerListQuerySchema,
  digitsOnly,
  type OutputOf,
  startOfDayInZone,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { noPurchases, purchaseFiguresOfStore } from '../orders/purchaseFigures.ts';
import { byName, searchFor } from '../server/lists.ts';
import { customerRecord } from './customerRecord.ts';
import { customersOf, type StoredCustomer } from './customers.ts';

type Query = OutputOf<typeof customerListQuerySchema>;

interface Place {
  storeId: string;
  timezone: string;
}

export function findCustomers(db: Db, { storeId, timezone }: Place, query: Query): Customer[] {
  const figures = purchaseFiguresOfStore(db, storeId);
  const isWanted = filters[query.filter];
  const today = todayInZone(timezone);
  const longAgo = new Date(startOfDayInZone(addDays(today, -60), timezone)).toISOString();
  return customersOf(db, storeId)
    .filter(matching(query.q))
    .filter(({ balanceCents }) => !query.withBalance || balanceCents !== 0)
    .map((customer) => customerRecord(db, customer, figures.get(customer.id) ?? noPurchases))
    .filter((customer) => isWanted(customer, { today, longAgo }))
    .sort(byName)
    .sort(orders[query.sort]);
}

/** Phones and documents are found however they are written: "(11) 98765" or "11 98765". */
function matching(typed = ''): (customer: StoredCustomer) => boolean {
  const isText = searchFor(typed);
  const digits = /[^\d\s()+./-]/.test(typed) ? '' : digitsOnly(typed);
  return ({ name, email, phone, document }) =>
    isText(name, email) ||
    (digits !== '' && [phone, document].some((number) => number?.includes(digits)));
}

interface Times {
  today: string;
  longAgo: string;
}

const filters: Readonly<Record<CustomerListFilter, (customer: Customer, times: Times) => boolean>> =
  {
    all: () => true,
    debtors: ({ balanceCents }) => balanceCents < 0,
    with_credit: ({ balanceCents }) => balanceCents > 0,
    inactive_60d: ({ lastPurchaseAt }, { longAgo }) =>
      lastPurchaseAt === null || lastPurchaseAt < longAgo,
    birthdays_month: ({ birthDate }, { today }) => birthDate?.slice(5, 7) === today.slice(5, 7),
  };

type Order = (a: Customer, b: Customer) => number;

const orders: Readonly<Record<CustomerListSort, Order>> = {
  name: () => 0,
  recent: (a, b) => b.createdAt.localeCompare(a.createdAt),
  top_spent: (a, b) => b.totalSpentCents - a.totalSpentCents,
  balance_asc: (a, b) => a.balanceCents - b.balanceCents,
  last_purchase: (a, b) => (b.lastPurchaseAt ?? '').localeCompare(a.lastPurchaseAt ?? ''),
};

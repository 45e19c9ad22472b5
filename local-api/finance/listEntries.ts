import {
  addDays,
  type EntryListPage,
  type entryListQuerySchema,
  type OutputOf,
  todayInZone,
} from '@torvi/contracts';
import type { ConditionOf } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { withExclusiveEnd } from '../server/lists.ts';
import { currentStore } from '../stores/currentStore.ts';
import { financeCategories } from './categories.ts';
import { entries } from './entries.ts';
import { entryReader } from './entryRecord.ts';

type Query = OutputOf<typeof entryListQuerySchema>;
type Asked = ConditionOf<typeof entries>;

const dayColumns = { due: 'dueDate', paid: 'paidOn', competence: 'competence' } as const;

/**
 * Returns a page of entries, with the totals of all entries that match. `dateField` decides whether the period is about
 * the due day, the payment day or the month of the entry.
 */
export function listEntries(call: Call<unknown, Query>): EntryListPage {
  const { db, query } = call;
  const store = currentStore(call);
  const day = dayColumns[query.dateField];
  const { from, to, type, supplierId, recurrenceId, origin, reconciled } = query;
  const asked: Asked = {
    companyId: store.id,
    type,
    supplierId,
    recurrenceId,
    origin,
    reconciled,
    accountId: query.accountId === 'none' ? null : query.accountId,
    categoryId: categoriesFor(call),
    transferId: query.includeTransfers ? undefined : null,
    [day]: withExclusiveEnd({ from, to }),
  };
  const among = [asked, situationOf(query.status, todayInZone(store.timezone))];
  const order = {
    date_asc: day,
    date_desc: `-${day}`,
    amount_desc: '-amountCents',
    amount_asc: 'amountCents',
  } as const;
  const { q: typed = '' } = query;
  const exact = { words: { has: typed } };
  const search = { typed, exact, among };
  return entries.search(db, search, (match) => {
    const found = [...among, match];
    const page = entries.page(
      db,
      found,
      { ...query, order: order[query.sort ?? usualSort(query.status)] },
      entryReader(db, store),
    );
    return { ...page, totals: { ...sumsOf(call, found), count: page.total } };
  });
}

/** Returns the default order: the earliest due day first for unpaid entries, the latest first for all other lists. */
function usualSort(status: Query['status']) {
  const isPaidOrAny = !status || status === 'paid' || status === 'canceled';
  return isPaidOrAny ? 'date_desc' : 'date_asc';
}

function situationOf(status: Query['status'], today: string): Asked {
  switch (status) {
    case 'upcoming':
      return { status: 'pending', dueDate: { from: addDays(today, 1) } };
    case 'due_today':
      return { status: 'pending', dueDate: today };
    case 'overdue':
      return { status: 'pending', dueDate: { before: today } };
    default:
      return { status };
  }
}

function categoriesFor({ db, storeId, query }: Call<unknown, Query>): Asked['categoryId'] {
  if (query.categoryId === 'none') return null;
  if (!query.dreGroup) return query.categoryId;
  const { dreGroup } = query;
  const ids = financeCategories.find(db, { companyId: storeId, dreGroup }).map(({ id }) => id);
  return query.categoryId ? ids.filter((id) => id === query.categoryId) : ids;
}

function sumsOf(call: Call, found: readonly Asked[]) {
  const groups = entries.groups(call.db, [...found, { status: { not: 'canceled' } }], {
    by: ['type'],
    sum: ['amountCents'],
  });
  const of = (type: string) => groups.find((group) => group.type === type)?.amountCents ?? 0;
  const [incomeCents, expenseCents] = [of('income'), of('expense')];
  return { incomeCents, expenseCents, balanceCents: incomeCents - expenseCents };
}

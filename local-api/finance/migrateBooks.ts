import type { DayKey } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { financeCategories } from './categories.ts';
import { entries } from './entries.ts';
import { accountIdReader, moneyRoutes } from './moneyRoutes.ts';
import { takings } from './takings.ts';

interface Span {
  from: DayKey | null;
  accountId: string | null;
}

/**
 * Record in older databases: the accounts that have received the money of a payment method or provider, each with its
 * first day.
 */
interface OlderRoute {
  id: string;
  companyId: string;
  route: string;
  spans: Span[];
  /** Periods from before the payment method lost its account. */
  before: Span[] | null;
}

const olderRoutes = new Collection<OlderRoute>('finance_routes');

/** Migrates the books of an older database. All money stays in its account. */
export function migrateBooks(db: Db) {
  const older = olderRoutes.all(db);
  if (older.length === 0) return;
  for (const each of older) bringRouteAlong(db, each);
  mergeKeptParts(db);
  // "refundsReversed" becomes a normal category, which stores can delete.
  for (const { id, builtIn } of financeCategories.all(db)) {
    if (`${builtIn}` === 'refundsReversed') financeCategories.change(db, id, { builtIn: null });
  }
}

function bringRouteAlong(db: Db, { id, companyId, route, spans, before }: OlderRoute) {
  // If an account was assigned more than once, only the last time counts.
  const turns = [...(before ?? []), ...spans].map(({ accountId }) => accountId);
  const given = turns.filter((accountId, turn) => turns.lastIndexOf(accountId) === turn);
  moneyRoutes.put(db, { id, companyId, route, given });
  olderRoutes.remove(db, id);
  const accountOf = accountIdReader(db, companyId);
  for (const taking of takings.find(db, { companyId, route, keptIn: null })) {
    const span = spans.findLast(({ from }) => !from || from <= taking.landsOn);
    const keptIn = span?.accountId ?? null;
    if (keptIn !== accountOf(taking)) takings.put(db, { ...taking, keptIn });
  }
}

/**
 * Corrects canceled payments of which the store kept a part. Older databases reversed the whole payment and booked the
 * kept part as income. Now only the rest is reversed.
 */
function mergeKeptParts(db: Db) {
  for (const entry of entries.find(db, { origin: 'order', type: 'income', reconciled: false })) {
    const { id, companyId, orderId, amountCents, accountId } = entry;
    const accountOf = accountIdReader(db, companyId);
    const back = takings
      .find(db, { orderId, landsOn: entry.paidOn ?? '', reconciled: false })
      .find((each) => -each.amountCents >= amountCents && accountOf(each) === accountId);
    if (!back) continue;
    entries.remove(db, id);
    takings.put(db, {
      ...back,
      amountCents: back.amountCents + amountCents,
      netCents: back.netCents + amountCents,
    });
  }
}

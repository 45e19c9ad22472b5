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

/** A way of money with the days since which it led to an account. */
interface OlderRoute {
  id: string;
  companyId: string;
  route: string;
  spans: Span[];
  /** From before it lost its account. */
  before: Span[] | null;
}

const olderRoutes = new Collection<OlderRoute>('finance_routes');

/** Brings along the books of an older database. All money stays in the account in which it lies. */
export function migrateBooks(db: Db) {
  const older = olderRoutes.all(db);
  if (older.length === 0) return;
  for (const each of older) bringRouteAlong(db, each);
  mergeKeptParts(db);
  // The category of those entries is one like any other now: a shop that has no use for it may delete it.
  for (const { id, builtIn } of financeCategories.all(db)) {
    if (`${builtIn}` === 'refundsReversed') financeCategories.change(db, id, { builtIn: null });
  }
}

function bringRouteAlong(db: Db, { id, companyId, route, spans, before }: OlderRoute) {
  // Where an account had its turn more than once, the last one counts.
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

/** Once a payment went back whole, and what the shop had kept of it came in anew as an entry. */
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

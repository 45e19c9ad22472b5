import {
  type DayKey,
  laterDay,
  type PaymentProvider,
  paymentProviderLabels,
  paymentProviders,
  todayInZone,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { knownMethods } from '../stores/paymentMethods.ts';
import { readSettings } from '../stores/readSettings.ts';
import { type StoredStore, stores } from '../stores/stores.ts';
import { financeAccounts, type StoredAccount } from './accounts.ts';
import { entries } from './entries.ts';
import { receipts, type StoredReceipt } from './receipts.ts';

/** From a day on, what comes this way lands here. Null: in no account that the shop has named. */
interface Span {
  from: DayKey | null;
  accountId: string | null;
}

/** The way that money takes, of one payment method or one provider: the oldest span first. */
interface StoredRoute {
  id: string;
  companyId: string;
  route: string;
  spans: Span[];
  /** Where the money counted before the way lost its account. A new one takes it from there. */
  before: Span[] | null;
}

export const moneyRoutes = new Collection('finance_routes', {
  columns: ({ companyId }: StoredRoute) => ({ companyId }),
  indexes: [['companyId']],
});

/** A payment method, or a provider of the site, and the account that the store has chosen for it. */
interface Way {
  route: string;
  label: string;
  accountId: string | null;
  isCash: boolean;
  provider?: PaymentProvider;
}

export function waysOf(store: StoredStore): Way[] {
  const { online } = readSettings(store.settings).payment;
  return [
    ...knownMethods(store)
      .filter(({ type }) => type !== 'store_credit')
      .map(({ id, type, label, accountId }) => ({
        route: id,
        label,
        accountId,
        isCash: type === 'cash',
      })),
    ...paymentProviders.map((provider) => ({
      route: provider,
      label: `${paymentProviderLabels[provider]} (site)`,
      accountId: online.providerAccounts[provider],
      isCash: false,
      provider,
    })),
  ];
}

/**
 * Follows the settings and accounts of a store after any of them changed. Money that was received before goes
 * along, as far as the new account counts it.
 */
export function settleRoutes(db: Db, companyId: string) {
  const store = stores.get(db, companyId);
  if (!store) return;
  const accounts = financeAccounts.find(db, { companyId });
  const today = todayInZone(store.timezone);
  for (const way of waysOf(store)) {
    const id = `${companyId}/${way.route}`;
    const kept = moneyRoutes.get(db, id);
    const target = accountFor(way, accounts);
    if (!kept) {
      const spans = [{ from: null, accountId: target?.id ?? null }];
      moneyRoutes.put(db, { id, companyId, route: way.route, spans, before: null });
    } else if (kept.spans.at(-1)?.accountId !== (target?.id ?? null)) {
      changeRoute(db, kept, rerouted(kept, target, accounts, today), accounts);
    }
  }
}

/** What the shop kept of payments that went back stands in the books as entries, which go along. */
function changeRoute(db: Db, kept: StoredRoute, course: Course, accounts: Accounts) {
  const { companyId, route } = kept;
  const formerAccountOf = routeReader(db, companyId);
  moneyRoutes.put(db, { ...kept, ...course });
  const accountOf = routeReader(db, companyId);
  for (const entry of entries.find(db, { companyId, origin: 'order', type: 'income' })) {
    if (entry.route !== route || entry.reconciled || isArchived(entry, accounts)) continue;
    const landed = { route, landsOn: entry.paidOn ?? entry.dueDate, keptIn: null };
    // Somebody may have chosen another account for it.
    if (entry.accountId !== formerAccountOf(landed)) continue;
    entries.put(db, { ...entry, accountId: accountOf(landed) });
  }
}

/** An account whose opening day was corrected counts what came its way since the new one. */
export function followOpeningDate(db: Db, before: StoredAccount, after: StoredAccount) {
  if (before.openingDate === after.openingDate || !after.isActive) return;
  const { companyId } = after;
  const accounts = financeAccounts.find(db, { companyId });
  const today = todayInZone(stores.get(db, companyId)?.timezone);
  for (const kept of moneyRoutes.find(db, { companyId })) {
    const [former, last] = [kept.spans.at(-2), kept.spans.at(-1)];
    // What it took over from an archived account began on another day, and stays as it is.
    if (last?.accountId !== after.id || last.from !== before.openingDate) continue;
    // What it gives up goes back to where it counted before.
    const hasFormer = former && !isArchived(former, accounts);
    const spans = hasFormer ? kept.spans.slice(0, -1) : kept.spans;
    const course = rerouted({ spans, before: null }, after, accounts, today);
    changeRoute(db, kept, course, accounts);
  }
}

type Accounts = readonly Pick<StoredAccount, 'id' | 'isActive'>[];

const isKnown = ({ accountId }: Span, accounts: Accounts) =>
  accounts.some(({ id }) => id === accountId);

const isArchived = ({ accountId }: Pick<Span, 'accountId'>, accounts: Accounts) =>
  accounts.some(({ id, isActive }) => id === accountId && !isActive);

/** Cash that has no account of its own goes to the default one. Archived accounts receive nothing. */
export function accountFor(
  { accountId, isCash }: Pick<Way, 'accountId' | 'isCash'>,
  accounts: readonly StoredAccount[],
): StoredAccount | undefined {
  const active = accounts.filter(({ isActive }) => isActive);
  const chosen = active.find(({ id }) => id === accountId);
  return chosen ?? (isCash ? active.find(({ isDefault }) => isDefault) : undefined);
}

type Course = Pick<StoredRoute, 'spans' | 'before'>;

export function rerouted(
  { spans, before }: Course,
  target: Pick<StoredAccount, 'id' | 'openingDate'> | undefined,
  accounts: Accounts,
  today: DayKey,
): Course {
  // An archived account keeps what it has, whoever takes over later.
  const ended = spans.findLastIndex((span) => isArchived(span, accounts)) + 1;
  const free = spans[ended];
  if (!free) {
    return { spans: [...spans, { from: today, accountId: target?.id ?? null }], before: null };
  }
  if (!target) {
    const nowhere = { from: free.from, accountId: null };
    return { spans: [...spans.slice(0, ended), nowhere], before: before ?? spans };
  }

  const { openingDate } = target;
  const since =
    free.from && openingDate ? laterDay(free.from, openingDate) : (free.from ?? openingDate);
  const newest = { from: since, accountId: target.id };
  if (!since) return { spans: [newest], before: null };
  const older = (before ?? spans)
    .filter(({ from }) => !from || from < since)
    // What had no account is the new one's too, although its balance begins later.
    .map((span) => (isKnown(span, accounts) ? span : { ...span, accountId: target.id }));
  const isSame = older.at(-1)?.accountId === target.id;
  return { spans: isSame ? older : [...older, newest], before: null };
}

/** Older databases say "settled" of money from before an account's first day. It is that account's too. */
export function nameSettledSpans(db: Db) {
  const isSettled = ({ accountId }: Span) => accountId === 'settled';
  const named = (spans: Span[]) =>
    spans.map((span, index) =>
      isSettled(span) ? { ...span, accountId: spans[index + 1]?.accountId ?? null } : span,
    );
  for (const route of moneyRoutes.all(db)) {
    const { spans, before } = route;
    if (![...spans, ...(before ?? [])].some(isSettled)) continue;
    moneyRoutes.put(db, { ...route, spans: named(spans), before: before && named(before) });
  }
}

type Landed = Pick<StoredReceipt, 'route' | 'landsOn' | 'keptIn'>;

/** Tells in which account the money of customers lands. */
export function routeReader(db: Db, companyId: string) {
  const spans = new Map(
    moneyRoutes.find(db, { companyId }).map((each) => [each.route, each.spans]),
  );
  return ({ route, landsOn, keptIn }: Landed): string | null =>
    keptIn ?? spans.get(route)?.findLast(({ from }) => !from || from <= landsOn)?.accountId ?? null;
}

/** What an account has received today stays there when it is archived. It gets nothing more from that moment on. */
export function keepReceived(db: Db, { id, companyId }: StoredAccount) {
  const landsOn = todayInZone(stores.get(db, companyId)?.timezone);
  const accountOf = routeReader(db, companyId);
  for (const receipt of receipts.find(db, { companyId, landsOn })) {
    if (accountOf(receipt) === id) receipts.put(db, { ...receipt, keptIn: id });
  }
}

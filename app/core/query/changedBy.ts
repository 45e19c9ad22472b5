import {
  hashKey,
  type InvalidateQueryFilters,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { isRefusal } from '../api/errors.ts';
import { ReauthCanceled } from '../session/ReauthCanceled.ts';

/** The first element of the keys under which an area's records are cached. */
export type CacheArea =
  | 'auth'
  | 'catalog'
  | 'categories'
  | 'coupons'
  | 'customers'
  | 'dashboard'
  | 'finance'
  | 'intelligence'
  | 'inventory'
  | 'me'
  | 'orders'
  | 'payments'
  | 'products'
  | 'purchases'
  | 'reports'
  | 'shipping'
  | 'stock'
  | 'suppliers'
  | 'team';

const goods = ['products', 'stock', 'categories'] as const;
const figures = ['dashboard', 'reports', 'intelligence'] as const;

/** What each kind of write may change: `meta: { changes: changedBy.sale }`. */
export const changedBy = {
  /** A sale, and everything that is done with an order later. */
  sale: ['orders', 'customers', 'payments', 'finance', 'coupons', ...goods, ...figures],
  product: [...goods, ...figures],
  /** Her orders tell where she is reached. */
  customer: ['customers', 'orders', ...figures],
  /** A debt, a payment or a correction in a customer's account. Her orders tell what is still open there. */
  fiado: ['customers', 'orders', 'finance', ...figures],
  supplier: ['suppliers'],
  /** What the home screen and the intelligence screen find in the shop's sales. */
  analyses: ['intelligence', 'dashboard'],
  /** The accounts through which customers pay on the site. The settings say which receives what. */
  gateways: ['payments', 'me', 'orders'],
  catalog: ['catalog'],
  coupon: ['coupons'],
  /** An entry, a transfer or whatever else stands in the shop's books. */
  finance: ['finance', 'reports', 'dashboard'],
  /** Also the store's settings, which say in what account each way of paying lands. */
  financeAccounts: ['finance', 'reports', 'dashboard', 'me'],
  /** What was bought, what arrived of it and what it costs. */
  purchase: ['purchases', ...goods, 'suppliers', 'finance', ...figures],
  /** A count that was opened, renamed or given up. Only applying one moves the stock: `countApplied`. */
  count: ['inventory'],
  countApplied: ['inventory', ...goods, ...figures],
  /**
   * The store's own record and its settings, which say where money arrives too, whether the site takes any,
   * and what a delivery costs. `applyCompany` shows the answer at once. The catalogue shows the store's logo.
   */
  company: ['me', 'finance', 'payments', 'catalog', 'shipping'],
  /** Who is signed in, and how they sign in. */
  account: ['me'],
  /** The devices on which they are. */
  devices: ['auth'],
  /** Also the rights of whoever is signed in. */
  team: ['team', 'me'],
} satisfies Record<string, readonly CacheArea[]>;

interface Outcome {
  failure?: unknown;
  /** A record that came with the answer. */
  isFresh?: QueryKey | undefined;
  /** What is refused may show that somebody else was faster. */
  alsoWhenRefused?: boolean | undefined;
}

/**
 * Reads again what a write has changed: at once what is on screen, the rest when it is next used. Not after a
 * clear refusal, but after every other failure, since the server may have done what it was asked. Mutations
 * do this by themselves.
 */
export function refreshAfterWrite(
  cache: QueryClient,
  changes: readonly CacheArea[],
  { failure, isFresh, alsoWhenRefused }: Outcome = {},
) {
  if (failure instanceof ReauthCanceled || (isRefusal(failure) && !alsoWhenRefused)) return;
  const freshHash = isFresh && hashKey(isFresh);
  for (const area of changes) {
    outdate(cache, {
      queryKey: [area],
      predicate: ({ queryHash }) => queryHash !== freshHash,
    });
  }
}

/** What has changed is read again: at once where it is on screen, or else when it is next used. */
export function outdate(cache: QueryClient, changed: InvalidateQueryFilters) {
  void cache.invalidateQueries(changed);
  // What was being read for no screen may be older, and would pass for fresh, also on a screen that opens meanwhile.
  const onItsWay = { ...changed, type: 'inactive', fetchStatus: 'fetching' } as const;
  for (const { promise, queryKey } of cache.getQueryCache().findAll(onItsWay)) {
    const readAgain = () => cache.invalidateQueries({ ...changed, queryKey, exact: true });
    void promise?.then(readAgain, readAgain);
  }
}

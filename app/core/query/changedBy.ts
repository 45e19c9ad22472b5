import {
  hashKey,
  type InvalidateQueryFilters,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { isRefusal } from '../api/errors.ts';
import { ReauthCanceled } from '../api/ReauthCanceled.ts';
import { isChangedMeanwhile } from '../api/seenValues.ts';

/** First element of the query keys under which an area's records are cached. */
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

/** Cache areas that each kind of write may change: `meta: { changes: changedBy.sale }`. */
export const changedBy = {
  /** New sale, or later change of an order. */
  sale: ['orders', 'customers', 'payments', 'finance', 'coupons', ...goods, ...figures],
  product: [...goods, ...figures],
  /** Change of a customer. Orders contain the customer's contact data. */
  customer: ['customers', 'orders', ...figures],
  /** Debt, payment or correction in a customer account. Changes the unpaid amounts that orders show. */
  fiado: ['customers', 'orders', 'finance', ...figures],
  supplier: ['suppliers'],
  /** New calculation of the sales analyses on the home and intelligence screens. */
  analyses: ['intelligence', 'dashboard'],
  /** Accounts for online payments. The store's settings say which account receives which payments. */
  gateways: ['payments', 'me', 'orders'],
  catalog: ['catalog'],
  coupon: ['coupons'],
  /** Entry, transfer or other change in the books. */
  finance: ['finance', 'reports', 'dashboard'],
  /** Financial accounts. The store's settings say which account receives which payment method. */
  financeAccounts: ['finance', 'reports', 'dashboard', 'me'],
  /** Purchase, its received goods, or their cost. */
  purchase: ['purchases', ...goods, 'suppliers', 'finance', ...figures],
  /** Stock count that was opened, renamed or discarded. Only applying a count changes the stock: `countApplied`. */
  count: ['inventory'],
  countApplied: ['inventory', ...goods, ...figures],
  /**
   * Store record and settings. Finance accounts, online payments, delivery costs and the catalogue's logo depend on
   * them. To show the changed store at once, call `applyCompany` too.
   */
  company: ['me', 'finance', 'payments', 'catalog', 'shipping'],
  /** Profile and sign-in methods of the user. */
  account: ['me'],
  /** Devices on which the user is signed in. */
  devices: ['auth'],
  /** Members of the store and their permissions, including those of the user. */
  team: ['team', 'me'],
} satisfies Record<string, readonly CacheArea[]>;

interface Outcome {
  failure?: unknown;
  /** Query key of a record that came with the response. This record isn't loaded again. */
  isFresh?: QueryKey | undefined;
  /**
   * Whether to load the areas again even if the server refused the write, because somebody else may have changed them
   * first.
   */
  alsoWhenRefused?: boolean | undefined;
}

/**
 * Marks the cache areas that a write has changed as outdated. Does nothing if the server refused the write, unless
 * somebody else has changed them. After any other failure, the server may have carried out the write, so the areas are
 * marked too. Mutations call this function automatically.
 */
export function refreshAfterWrite(
  cache: QueryClient,
  changes: readonly CacheArea[],
  { failure, isFresh, alsoWhenRefused }: Outcome = {},
) {
  const mayHaveChanged = alsoWhenRefused || !isRefusal(failure) || isChangedMeanwhile(failure);
  if (failure instanceof ReauthCanceled || !mayHaveChanged) return;
  const freshHash = isFresh && hashKey(isFresh);
  for (const area of changes) {
    outdate(cache, {
      queryKey: [area],
      predicate: ({ queryHash }) => queryHash !== freshHash,
    });
  }
}

/** Marks queries as outdated. Those on screen are loaded again at once, others at their next use. */
export function outdate(cache: QueryClient, changed: InvalidateQueryFilters) {
  void cache.invalidateQueries(changed);
  // A request that is already on its way may return data from before the change, which would then count as up to date.
  // So queries without a screen are marked as outdated again when their request ends.
  const onItsWay = { ...changed, type: 'inactive', fetchStatus: 'fetching' } as const;
  for (const { promise, queryKey } of cache.getQueryCache().findAll(onItsWay)) {
    const readAgain = () => cache.invalidateQueries({ ...changed, queryKey, exact: true });
    void promise?.then(readAgain, readAgain);
  }
}

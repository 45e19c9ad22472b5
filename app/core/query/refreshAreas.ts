import type { QueryClient } from '@tanstack/react-query';

/** The first element of the keys under which an area's records are cached. */
export type CacheArea =
  | 'categories'
  | 'coupons'
  | 'customers'
  | 'dashboard'
  | 'finance'
  | 'orders'
  | 'payments'
  | 'products'
  | 'reports'
  | 'stock'
  | 'team';

/** Reads whole areas anew: at once what is on screen, the rest when it is next used. */
export function refreshAreas(cache: QueryClient, ...areas: CacheArea[]) {
  for (const area of areas) void cache.invalidateQueries({ queryKey: [area] });
}

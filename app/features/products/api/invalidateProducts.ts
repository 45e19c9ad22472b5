import type { QueryClient } from '@tanstack/react-query';
import { isRefusal } from '#core/api/errors.ts';
import { productKeys } from './keys.ts';

/** Reads again what a change of products, stock or categories may have touched. */
export function invalidateProducts(cache: QueryClient) {
  for (const queryKey of [productKeys.products, productKeys.stock, productKeys.categories]) {
    void cache.invalidateQueries({ queryKey });
  }
}

/** To be called when a write has ended, well or badly: only a refusal leaves everything as it was. */
export function refreshAfterWrite(cache: QueryClient, error: Error | null) {
  if (!isRefusal(error)) invalidateProducts(cache);
}

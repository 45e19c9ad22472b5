import type { QueryClient } from '@tanstack/react-query';
import { ApiError } from '#core/api/errors.ts';
import { productKeys } from './keys.ts';

/** Reads again what a change of products, stock or categories may have touched. */
export function invalidateProducts(cache: QueryClient) {
  for (const queryKey of [productKeys.products, productKeys.stock, productKeys.categories]) {
    void cache.invalidateQueries({ queryKey });
  }
}

/**
 * To be called when a write has ended, well or badly. Only a clear refusal leaves everything as it
 * was: when the answer got lost, the server may have done what it was asked.
 */
export function refreshAfterWrite(cache: QueryClient, error: Error | null) {
  const isRefused = error instanceof ApiError && error.status >= 400 && error.status < 500;
  if (!isRefused) invalidateProducts(cache);
}

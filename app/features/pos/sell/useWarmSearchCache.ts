import type { PosProduct } from '@torvi/contracts';
import { useEffect } from 'react';
import { filterPosProducts } from '../catalog/search.ts';
import { productStockHint } from '../tiles/productStockHint.ts';

/** Maximum duration of one batch in milliseconds, short enough not to delay a key press. */
const portionMs = 8;
const portion = 10;
const anySearch = { q: 'a', category: 'all' };

/**
 * Prepares the search texts and stock hints of all products in small batches, so that the first search is fast.
 *
 * Doesn't wait until the browser is idle, because users start typing before that.
 */
export function useWarmSearchCache(products: readonly PosProduct[]) {
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    function prepareFrom(start: number) {
      if (start >= products.length) return;
      timer = setTimeout(() => {
        const end = performance.now() + portionMs;
        let place = start;
        do {
          const next = products.slice(place, place + portion);
          filterPosProducts(next, anySearch);
          next.forEach(productStockHint);
          place += portion;
        } while (place < products.length && performance.now() < end);
        prepareFrom(place);
      });
    }
    prepareFrom(0);
    return () => clearTimeout(timer);
  }, [products]);
}

import type { PosProduct } from '@torvi/contracts';
import { useEffect } from 'react';
import { filterPosProducts } from '../catalog/search.ts';
import { productStockHint } from '../tiles/productStockHint.ts';

/** At a time: short enough not to hold up a key that is pressed meanwhile. */
const portionMs = 8;
const portion = 10;
const anySearch = { q: 'a', category: 'all' };

/**
 * Searches the products bit by bit as soon as they are drawn, and works out what their tiles tell. Both are kept
 * with each product, so that the first key is as fast as any. To wait for idle moments would take too long: right
 * after a start there are few, and people type at once.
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

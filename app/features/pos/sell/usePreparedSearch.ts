import type { PosProduct } from '@torvi/contracts';
import { useEffect } from 'react';
import { whenIdle } from '#core/browser/whenIdle.ts';
import { filterPosProducts } from '../catalog/search.ts';
import { productStockHint } from '../tiles/productStockHint.ts';

/** Few enough not to hold up a key that is pressed meanwhile. */
const portion = 50;
const anySearch = { q: 'a', category: 'all' };

/**
 * Searches the products bit by bit while nobody waits, and works out what their tiles tell. Both are kept with
 * each product, so that the first key is as fast as any.
 */
export function usePreparedSearch(products: readonly PosProduct[]) {
  useEffect(() => {
    let stop = () => {};
    function prepareFrom(start: number) {
      if (start >= products.length) return;
      stop = whenIdle(() => {
        const next = products.slice(start, start + portion);
        filterPosProducts(next, anySearch);
        next.forEach(productStockHint);
        prepareFrom(start + portion);
      });
    }
    prepareFrom(0);
    return () => stop();
  }, [products]);
}

import type { PosProduct } from '@torvi/contracts';
import { useEffect } from 'react';
import { whenIdle } from '#core/browser/whenIdle.ts';
import { prepareSearch } from '../catalog/search.ts';

/** Few enough not to hold up a key that is pressed meanwhile. */
const portion = 250;

/** Makes the products searchable bit by bit while nobody waits, so that the first key is as fast as any. */
export function usePreparedSearch(products: readonly PosProduct[]) {
  useEffect(() => {
    let stop = () => {};
    function prepareFrom(start: number) {
      if (start >= products.length) return;
      stop = whenIdle(() => {
        prepareSearch(products.slice(start, start + portion));
        prepareFrom(start + portion);
      });
    }
    prepareFrom(0);
    return () => stop();
  }, [products]);
}

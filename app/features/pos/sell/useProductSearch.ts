import type { PosProduct } from '@torvi/contracts';
import { useDeferredValue, useState } from 'react';
import { filterPosProducts } from '../catalog/search.ts';

/** What is searched for among the products, and which result the keyboard is at. */
export function useProductSearch(products: readonly PosProduct[]) {
  'use memo';
  const [filter, setFilter] = useState({ q: '', category: 'all' });
  const [activeIndex, setActiveIndex] = useState(-1);
  // Typing never waits for the search, nor the search for the drawing of its results.
  const settled = useDeferredValue(filter);
  const results = filterPosProducts(products, settled);

  function search(change: Partial<typeof filter>) {
    const next = { ...filter, ...change };
    setFilter(next);
    setActiveIndex(next.q.trim() === '' ? -1 : 0);
  }

  return {
    text: filter.q,
    setText: (q: string) => search({ q }),
    category: filter.category,
    setCategory: (category: string) => search({ category }),
    activeIndex,
    setActiveIndex,
    results,
    /** What the results were found with: a new object for every search. */
    resultsFilter: settled,
    /** Whether the results are those of a text. */
    isTextSearch: settled.q.trim() !== '',
    /** The results of what is in the field, also before they are drawn. */
    findNow: () => (settled === filter ? results : filterPosProducts(products, filter)),
  };
}

export type ProductSearch = ReturnType<typeof useProductSearch>;

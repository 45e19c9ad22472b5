import type { PosProduct } from '@torvi/contracts';
import type { KeyboardEvent } from 'react';
import { findProductByCode } from '../../catalog/search.ts';
import { posProductElementId } from '../../tiles/posProductElementId.ts';
import type { AddToSale } from '../useAddToSale.ts';
import type { ProductSearch } from '../useProductSearch.ts';

/** Short words without blanks may be codes that only the server knows. */
const looksLikeCode = /^\S{4,}$/;

interface SearchKeysOptions {
  products: readonly PosProduct[];
  search: ProductSearch;
  isDesktop: boolean;
  addProductToSale: AddToSale;
  handleScannedCode: (code: string) => void;
}

/** The keys of the search field: a name or a code, Enter, and the article is in the sale. */
export function useSearchKeys({
  products,
  search,
  isDesktop,
  addProductToSale,
  handleScannedCode,
}: SearchKeysOptions) {
  'use memo';
  function add(product: PosProduct) {
    addProductToSale(product, { source: document.getElementById(posProductElementId(product.id)) });
    search.setText('');
  }

  function submit(field: HTMLInputElement) {
    const typed = search.text.trim();
    const results = search.findNow();
    if (typed !== '' && findProductByCode(products, typed)) {
      handleScannedCode(typed);
      search.setText('');
      return;
    }
    const [first, ...others] = results;
    if (!isDesktop) {
      if (first && others.length === 0) add(first);
      else field.blur();
      return;
    }
    const chosen = results[Math.max(search.activeIndex, 0)];
    if (chosen) {
      add(chosen);
    } else if (looksLikeCode.test(typed)) {
      handleScannedCode(typed);
      search.setText('');
    }
  }

  return function handleSearchKeys(event: KeyboardEvent<HTMLInputElement>) {
    switch (event.key) {
      case 'ArrowDown':
      case 'ArrowUp': {
        const last = search.findNow().length - 1;
        if (last < 0) return;
        event.preventDefault();
        const next = search.activeIndex + (event.key === 'ArrowDown' ? 1 : -1);
        return search.setActiveIndex(Math.min(Math.max(next, 0), last));
      }
      case 'Escape':
        return search.text ? search.setText('') : event.currentTarget.blur();
      case 'Enter':
        if (search.text.trim() === '' && search.activeIndex < 0) return;
        event.preventDefault();
        submit(event.currentTarget);
    }
  };
}

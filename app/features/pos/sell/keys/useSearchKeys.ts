import { useQueryClient } from '@tanstack/react-query';
import { isFractionalUnit, type PosProduct } from '@torvi/contracts';
import type { KeyboardEvent } from 'react';
import { posProductsQuery } from '../../api/catalog.ts';
import { findProductByCode } from '../../catalog/search.ts';
import { posProductElementId } from '../../tiles/posProductElementId.ts';
import { findNow, type ProductSearch, searchFor } from '../productSearch.ts';
import type { AddToSale } from '../useAddToSale.ts';
import { forwardToQuantityField } from './forwardToQuantityField.ts';

/** Text of at least 4 characters without spaces may be a code that only the server knows. */
const looksLikeCode = /^\S{4,}$/;

interface SearchKeysOptions {
  products: readonly PosProduct[];
  search: ProductSearch;
  isDesktop: boolean;
  /** Whether the variant picker is open or still loading. What the user types then is meant for the picker. */
  isAsking: boolean;
  addProductToSale: AddToSale;
  handleScannedCode: (code: string) => void;
}

/** Returns the key handler of the search field. Enter adds the product that was found by name or code. */
export function useSearchKeys({
  products,
  search,
  isDesktop,
  isAsking,
  addProductToSale,
  handleScannedCode,
}: SearchKeysOptions) {
  'use memo';
  const client = useQueryClient();

  function add(product: PosProduct, variantId: string | null = null) {
    const source = document.getElementById(posProductElementId(product.id));
    const isAdded = addProductToSale(product, { variantId, source });
    // Clears the search text. If there is none, the user has chosen the product with the arrow keys. It then stays
    // highlighted, so that Enter can add it again.
    if (search.getState().q !== '') searchFor(search, { q: '' });
    if (!isAdded && isFractionalUnit(product.unit)) forwardToQuantityField(search);
  }

  function submit(field: HTMLInputElement, known = products) {
    const { q, activeIndex } = search.getState();
    const typed = q.trim();
    const match = findProductByCode(known, typed);
    if (match) return add(match.product, match.variantId);

    const results = findNow(search, known);
    const [first, ...others] = results;
    if (!isDesktop) {
      if (first && others.length === 0) add(first);
      else field.blur();
      return;
    }
    const chosen = results[Math.max(activeIndex, 0)];
    if (chosen) {
      add(chosen);
    } else if (!client.getQueryData(posProductsQuery.queryKey)) {
      void submitOnceLoaded(field);
    } else if (looksLikeCode.test(typed)) {
      handleScannedCode(typed);
      searchFor(search, { q: '' });
    }
  }

  /** Handles Enter once the products are loaded: on the first visit, users may type before that. */
  async function submitOnceLoaded(field: HTMLInputElement) {
    const { q } = search.getState();
    const loaded = await client.ensureQueryData(posProductsQuery).catch(() => undefined);
    if (loaded && search.getState().q === q) submit(field, loaded);
  }

  return function handleSearchKeys(event: KeyboardEvent<HTMLInputElement>) {
    const { q, activeIndex } = search.getState();
    switch (event.key) {
      case 'ArrowDown':
      case 'ArrowUp': {
        const last = findNow(search, products).length - 1;
        if (last < 0) return;
        event.preventDefault();
        const next = activeIndex + (event.key === 'ArrowDown' ? 1 : -1);
        return search.setState({ activeIndex: Math.min(Math.max(next, 0), last) });
      }
      case 'Escape':
        return q ? searchFor(search, { q: '' }) : event.currentTarget.blur();
      case 'Enter':
        if (q.trim() === '' && activeIndex < 0) return;
        event.preventDefault();
        if (isAsking) search.setState({ isAnswer: true });
        else submit(event.currentTarget);
    }
  };
}
